import { useMemo } from 'react';
import { createWeekResolver, type WeekResolver } from '../calendar/weekRotation.ts';
import type { Holiday } from '../model/records.ts';
import { useAppStore } from '../store/store.ts';
import { useRegionHolidays } from './useRegionHolidays.ts';

const NO_HOLIDAYS: Holiday[] = [];

/** Tells which week of the pupil's rotation (A, B and so on) a date is in. */
export function useWeekResolver(): WeekResolver {
  const rotation = useAppStore((state) => state.settings?.weekRotation);
  const holidays = useRegionHolidays();
  const skipped = rotation?.skipHolidayWeeks ? holidays : NO_HOLIDAYS;
  return useMemo(() => createWeekResolver(rotation, skipped), [rotation, skipped]);
}
