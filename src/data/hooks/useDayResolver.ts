import { useMemo } from 'react';
import { createDayResolver, type DayResolver } from '../calendar/dayResolution.ts';
import { useTimetable } from './useTimetable.ts';

export function useDayResolver(): DayResolver {
  const timetable = useTimetable();
  return useMemo(() => createDayResolver(timetable), [timetable]);
}
