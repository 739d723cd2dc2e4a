import { useMemo } from 'react';
import { dayStartMs } from '#/data/base/dates.ts';
import { applyLessonChanges, isCancelledLesson } from '#/data/calendar/dayTimeline.ts';
import { useIsHoliday } from '#/data/hooks/useRegionHolidays.ts';
import { useWeekResolver } from '#/data/hooks/useWeekResolver.ts';
import { useAppStore } from '#/data/store/store.ts';
import { runningLessons } from '#/data/years/runningSchool.ts';
import { useNow } from '../hooks/useNow.ts';
import { type StatusPill, schoolPill } from './pills.ts';

const PILL_CLOCK_MS = 15_000;

/** The pill of the lesson or break that is on now. */
export function useSchoolPill(): StatusPill | null {
  const date = useNow(PILL_CLOCK_MS);
  const isHoliday = useIsHoliday(date);
  const weekOf = useWeekResolver();
  const lessons = useAppStore(runningLessons);
  const changes = useAppStore((state) => state.lessonChanges);
  const subjects = useAppStore((state) => state.subjects);
  const day = dayStartMs(date);

  const takingPlace = useMemo(
    () => applyLessonChanges(lessons, changes, day).filter((lesson) => !isCancelledLesson(lesson)),
    [lessons, changes, day],
  );
  return useMemo(
    () => (isHoliday ? null : schoolPill(takingPlace, subjects, date, weekOf)),
    [isHoliday, takingPlace, subjects, date, weekOf],
  );
}
