import { useMemo } from 'react';
import { createDueDays, type DueDayOf } from '../calendar/dueDays.ts';
import { useDayResolver } from './useDayResolver.ts';
import { useToday } from './useToday.ts';

/** Homework for one of today's lessons stays on today until midnight. */
export function useDueDays(): DueDayOf {
  const resolveDay = useDayResolver();
  const today = useToday();
  return useMemo(() => createDueDays(resolveDay, new Date(today)), [resolveDay, today]);
}
