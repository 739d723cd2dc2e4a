import { useMemo } from 'react';
import { now } from '#/data/base/clock.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useNow } from '#/shell/hooks/useNow.ts';

/** The one time of the home page. A new grade sets it too: it would lie in its future otherwise. */
export function useHomeClock(): Date {
  const tick = useNow();
  const grades = useAppStore((state) => state.grades);
  // biome-ignore lint/correctness/useExhaustiveDependencies: both only say when to read the clock
  return useMemo(() => new Date(now()), [tick, grades]);
}
