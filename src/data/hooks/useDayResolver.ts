import { useMemo } from 'react';
import { createDayResolver, type DayResolver } from '../calendar/dayResolution.ts';
import { type shownLessons, useTimetable } from './useTimetable.ts';

export function useDayResolver(lessonsOf?: typeof shownLessons): DayResolver {
  const timetable = useTimetable(lessonsOf);
  return useMemo(() => createDayResolver(timetable), [timetable]);
}
