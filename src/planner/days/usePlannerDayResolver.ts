import { useMemo } from 'react';
import { useRegionHolidays } from '#/data/hooks/useRegionHolidays.ts';
import { useWeekResolver } from '#/data/hooks/useWeekResolver.ts';
import { useAppStore } from '#/data/store/store.ts';
import { runningLessons } from '#/data/years/runningSchool.ts';
import { createDayResolver, type DayResolver } from './dayResolution.ts';

export function usePlannerDayResolver(): DayResolver {
  const lessons = useAppStore(runningLessons);
  const lessonChanges = useAppStore((state) => state.lessonChanges);
  const holidays = useRegionHolidays();
  const weekOf = useWeekResolver();
  return useMemo(
    () => createDayResolver({ lessons, lessonChanges, holidays, weekOf }),
    [lessons, lessonChanges, holidays, weekOf],
  );
}
