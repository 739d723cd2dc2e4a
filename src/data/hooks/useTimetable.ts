import { useMemo } from 'react';
import type { Timetable } from '../calendar/dayResolution.ts';
import type { Lesson } from '../model/records.ts';
import type { AppData } from '../store/core/types.ts';
import { useAppStore } from '../store/store.ts';
import { runningLessons } from '../years/runningSchool.ts';
import { useRegionHolidays } from './useRegionHolidays.ts';
import { useWeekResolver } from './useWeekResolver.ts';

/** The lessons of the school year shown, also of a past one: what was missed in it stays the same. */
export const shownLessons = ({ lessons }: AppData): Lesson[] => lessons;

/** Returns the same object until one of its fields changes. */
export function useTimetable(lessonsOf: typeof shownLessons = runningLessons): Timetable {
  const lessons = useAppStore(lessonsOf);
  const lessonChanges = useAppStore((state) => state.lessonChanges);
  const absences = useAppStore((state) => state.allYearAbsences);
  const holidays = useRegionHolidays();
  const weekOf = useWeekResolver();
  return useMemo(
    () => ({ lessons, lessonChanges, absences, holidays, weekOf }),
    [lessons, lessonChanges, absences, holidays, weekOf],
  );
}
