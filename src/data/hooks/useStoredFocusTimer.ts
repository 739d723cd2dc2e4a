import { useEffect, useState } from 'react';
import {
  FOCUS_TIMER_CHANGE_EVENT,
  type FocusTimerState,
  loadFocusTimerState,
} from '../device/focusTimerState.ts';

/** Follows the timer, also when another window runs it. */
export function useStoredFocusTimer(): FocusTimerState {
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
