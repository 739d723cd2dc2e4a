import { useEffect, useState } from 'react';
import {
  FOCUS_TIMER_CHANGE_EVENT,
  type FocusTimerState,
  loadFocusTimerState,
} from '../device/focusTimerState.ts';

/** The state of the focus timer, updated even when it changes in another window. */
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
