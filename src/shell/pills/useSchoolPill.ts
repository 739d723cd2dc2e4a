import { useMemo } from 'react';
import { useAppStore } from '#/data/store/store.ts';
import { useIsHoliday } from '#/data/useRegionHolidays.ts';
import { useWeekResolver } from '#/data/useWeekResolver.ts';
import { dayStartMs } from '#/shell/dates.ts';
import { applyLessonChanges, isCancelledLesson } from '#/shell/dayTimeline.ts';
import { type StatusPill, schoolPill } from '#/shell/pills/pills.ts';
import { useNow } from '#/shell/useNow.ts';

const PILL_CLOCK_MS = 15_000;

/** The pill of the lesson or break that is on now. */
export function useSchoolPill(): StatusPill | null {
  const date = useNow(PILL_CLOCK_MS);
  const isHoliday = useIsHoliday(date);
  const weekOf = useWeekResolver();
  const lessons = useAppStore((state) => state.lessons);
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
