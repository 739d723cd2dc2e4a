import { now } from '../base/clock.ts';
import { isHoliday } from '../calendar/holidays.ts';
import { currentSubjectAt } from '../calendar/scheduleNow.ts';
import type { Subject } from '../model/records.ts';
import { useAppStore } from '../store/store.ts';
import { useRegionHolidays } from './useRegionHolidays.ts';
import { useWeekResolver } from './useWeekResolver.ts';

/** The subject that a new entry is most likely about: the one taught now or a moment ago. */
export function useTaughtSubject(): Subject | null {
  const lessons = useAppStore((state) => state.lessons);
  const subjects = useAppStore((state) => state.subjects);
  const holidays = useRegionHolidays();
  const weekOf = useWeekResolver();
  const date = new Date(now());
  return isHoliday(date, holidays) ? null : currentSubjectAt(lessons, subjects, date, weekOf);
}
