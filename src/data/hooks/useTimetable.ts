import { useMemo } from 'react';
import type { Timetable } from '../calendar/dayResolution.ts';
import { useAppStore } from '../store/store.ts';
import { runningLessons } from '../years/runningSchool.ts';
import { useRegionHolidays } from './useRegionHolidays.ts';
import { useWeekResolver } from './useWeekResolver.ts';

/** Returns the same object until one of its fields changes. */
export function useTimetable(): Timetable {
  const lessons = useAppStore(runningLessons);
  const lessonChanges = useAppStore((state) => state.lessonChanges);
  const absences = useAppStore((state) => state.allYearAbsences);
  const holidays = useRegionHolidays();
  const weekOf = useWeekResolver();
  return useMemo(
    () => ({ lessons, lessonChanges, absences, holidays, weekOf }),
    [lessons, lessonChanges, absences, holidays, weekOf],
  );
}
