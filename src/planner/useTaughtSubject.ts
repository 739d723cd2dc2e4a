import { now } from '#/data/clock.ts';
import { isHoliday } from '#/data/holidays.ts';
import type { Subject } from '#/data/records.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useRegionHolidays } from '#/data/useRegionHolidays.ts';
import { useWeekResolver } from '#/data/useWeekResolver.ts';
import { currentSubjectAt } from '#/shell/scheduleNow.ts';

/** The subject that a new entry is most likely about: the one taught now or a moment ago. */
export function useTaughtSubject(): Subject | null {
  const lessons = useAppStore((state) => state.lessons);
  const subjects = useAppStore((state) => state.subjects);
  const holidays = useRegionHolidays();
  const weekOf = useWeekResolver();
  const date = new Date(now());
  return isHoliday(date, holidays) ? null : currentSubjectAt(lessons, subjects, date, weekOf);
}
