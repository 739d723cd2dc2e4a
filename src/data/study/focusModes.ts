import type { FocusMode } from '../model/records.ts';

/** In the order in which they are offered. */
export const FOCUS_MODES: FocusMode[] = ['pomodoro', 'timer', 'stopwatch'];

export const FOCUS_MODE_LABELS: Record<FocusMode, string> = {
  pomodoro: 'Pomodoro',
  timer: 'Timer',
  stopwatch: 'Stoppuhr',
};
