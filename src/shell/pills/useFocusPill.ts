import { useEffect, useReducer } from 'react';
import { now } from '#/data/base/clock.ts';
import { useStoredFocusTimer } from '#/data/hooks/useStoredFocusTimer.ts';
import type { Subject } from '#/data/model/records.ts';
import { focusPill, type StatusPill } from './pills.ts';

const FOCUS_TICK_MS = 250;

export function useFocusPill(subjects: Subject[], isWanted: boolean): StatusPill | null {
  const state = useStoredFocusTimer();
  const isTicking = isWanted && state.running;
  const [, tick] = useReducer((count: number) => count + 1, 0);

  useEffect(() => {
    if (!isTicking) return;
    const timer = setInterval(tick, FOCUS_TICK_MS);
    return () => clearInterval(timer);
  }, [isTicking]);

  return isWanted ? focusPill(state, subjects, now()) : null;
}
