import { useMemo } from 'react';
import { reviewTimes } from '#/data/decks/leitner.ts';
import { useActiveSchoolYear } from '#/data/hooks/useActiveSchoolYear.ts';
import { useRegionHolidays } from '#/data/hooks/useRegionHolidays.ts';
import type { Holiday } from '#/data/model/records.ts';
import { useAppStore } from '#/data/store/store.ts';
import { buildStudyHeatmap, type HeatmapCell, recentWeeksHeatmap } from '#/data/study/heatmap.ts';
import { type HeatmapRange, schoolYearHeatmapRange } from '#/data/study/heatmapRange.ts';
import { sessionsOfAllYears } from '#/data/study/streaks.ts';
import { useFlashcards } from '../study/session/useStudy.ts';
import { previousYearEnd, WIDE_WEEKS } from './calendarWeeks.ts';

export interface StudyCalendar {
  /** The days of the school year or, when there is none, of the last 52 weeks. */
  cells: HeatmapCell[];
  holidays: Holiday[];
  year: (HeatmapRange & { name: string }) | null;
}

export function useStudyCalendar(today: number): StudyCalendar {
  const sessions = useAppStore(sessionsOfAllYears);
  const schoolYears = useAppStore((state) => state.schoolYears);
  const schoolYear = useActiveSchoolYear();
  const holidays = useRegionHolidays();
  const cards = useFlashcards();
  const reviewDays = useAppStore((state) => state.settings?.reviewDays);

  return useMemo(() => {
    const reviews = reviewTimes(cards, reviewDays);
    if (!schoolYear) {
      return {
        cells: recentWeeksHeatmap(sessions, reviews, WIDE_WEEKS, today),
        holidays,
        year: null,
      };
    }
    const starts = sessions
      .filter(({ focusedMs }) => focusedMs > 0)
      .map(({ startedAt }) => startedAt);
    const range = schoolYearHeatmapRange({
      schoolYear,
      activityTimes: starts.concat(reviews),
      holidays,
      previousYearEnd: previousYearEnd(schoolYears, schoolYear),
      now: today,
    });
    const cells = buildStudyHeatmap(
      sessions,
      reviews,
      range.start,
      range.end,
      today,
      range.rawStart,
    );
    return { cells, holidays, year: { ...range, name: schoolYear.name } };
  }, [sessions, cards, reviewDays, schoolYear, schoolYears, holidays, today]);
}
