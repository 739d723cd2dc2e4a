import { useMemo } from 'react';
import { now } from '#/data/base/clock.ts';
import { useNow } from './useNow.ts';

/** Like `useNow`, also updated when `records` change, so that no new record is in the future. */
export function useNowWith(records: unknown): Date {
  const tick = useNow();
  // biome-ignore lint/correctness/useExhaustiveDependencies: both only say when to read the clock
  return useMemo(() => new Date(now()), [tick, records]);
}
