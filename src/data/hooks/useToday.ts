import { useSyncExternalStore } from 'react';
import { startOfToday } from '../base/dates.ts';
import { followDays } from '../device/dayChanges.ts';

/** Local midnight of today. Unlike `useNow`, it lets the screen rest until the day changes. */
export function useToday(): number {
  return useSyncExternalStore(followDays, startOfToday);
}
