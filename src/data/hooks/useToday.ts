import { useSyncExternalStore } from 'react';
import { startOfToday } from '../base/dates.ts';
import { followDays } from '../device/dayChanges.ts';

/** Local midnight of today. Unlike `useNow`, it renders again only when the day changes. */
export function useToday(): number {
  return useSyncExternalStore(followDays, startOfToday);
}
