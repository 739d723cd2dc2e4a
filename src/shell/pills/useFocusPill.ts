import { useEffect, useReducer, useState } from 'react';
import { now } from '#/data/base/clock.ts';
import {
  FOCUS_TIMER_CHANGE_EVENT,
  type FocusTimerState,
  loadFocusTimerState,
} from '#/data/device/focusTimerState.ts';
import type { Subject } from '#/data/model/records.ts';
import { focusPill, type StatusPill } from './pills.ts';

const FOCUS_TICK_MS = 250;

export function useFocusPill(subjects: Subject[], isWanted: boolean): StatusPill | null {
  const state = useFocusTimerState();
  const isTicking = isWanted && state.running;
  const [, tick] = useReducer((count: number) => count + 1, 0);

  useEffect(() => {
    if (!isTicking) return;
    const timer = setInterval(tick, FOCUS_TICK_MS);
    return () => clearInterval(timer);
  }, [isTicking]);

  return isWanted ? focusPill(state, subjects, now()) : null;
}

/** Follows the timer, also when another window runs it. */
function useFocusTimerState(): FocusTimerState {
  const [state, setState] = useState(loadFocusTimerState);
  useEffect(() => {
    const reload = () => setState(loadFocusTimerState());
    window.addEventListener(FOCUS_TIMER_CHANGE_EVENT, reload);
    window.addEventListener('storage', reload);
    return () => {
      window.removeEventListener(FOCUS_TIMER_CHANGE_EVENT, reload);
      window.removeEventListener('storage', reload);
    };
  }, []);
  return state;
}
