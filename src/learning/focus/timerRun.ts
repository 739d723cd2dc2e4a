import { MINUTE_MS } from '#/data/base/dates.ts';
import {
  type FocusTimerState,
  focusPhaseLengthMs,
  totalFocusedMs,
} from '#/data/device/focusTimerState.ts';

/** How long a run can go on until it stops itself: the pupil has probably forgotten it. */
export const FOCUS_SESSION_MAX_MS = 14_400_000;

export const FOCUS_TICK_MS = 250;

const MAX_PHASE_BOUNDARIES_PER_STEP = 500;

type FocusTransition = 'focus-end' | 'break-end' | 'session-end';

interface FocusAdvanceResult {
  next: FocusTimerState;
  transitions: FocusTransition[];
  /** The focus time of a run that has ended. */
  finishedFocusMs?: number;
  /** When the last phase ended, or the run stopped itself. */
  lastBoundary?: number;
  autoStopped?: boolean;
}

/** Null while the timer isn't running, and for the stopwatch. */
export function focusPhaseEnd(state: FocusTimerState): number | null {
  const lengthMs = focusPhaseLengthMs(state);
  if (!state.running || state.segStart === null || lengthMs === null) return null;
  return state.segStart + lengthMs - state.phaseBase;
}

/** Moves the timer past every phase that has ended by `time`, even after hours asleep. */
export function advanceFocusTimer(state: FocusTimerState, time: number): FocusAdvanceResult {
  if (!state.running || state.segStart === null) return { next: state, transitions: [] };

  const { sessionStart, stopsAt } = state;
  const cap = stopsAt ?? (sessionStart ?? Number.POSITIVE_INFINITY) + FOCUS_SESSION_MAX_MS;
  const transitions: FocusTransition[] = [];
  let next = state;
  let lastBoundary: number | undefined;
  while (transitions.length < MAX_PHASE_BOUNDARIES_PER_STEP) {
    const boundary = focusPhaseEnd(next);
    if (boundary === null || boundary > Math.min(time, cap)) break;
    lastBoundary = boundary;
    if (next.mode === 'timer') {
      const finishedFocusMs = totalFocusedMs(next, boundary);
      return { next, transitions: ['session-end'], finishedFocusMs, lastBoundary };
    }
    transitions.push(next.phase === 'focus' ? 'focus-end' : 'break-end');
    next = nextPomodoroPhase(next, boundary);
  }
  if (time < cap) return { next, transitions, lastBoundary };

  // A run that is resumed after `cap` ends at once.
  const end = Math.max(cap, state.segStart);
  return {
    next,
    transitions: [...transitions, 'session-end'],
    finishedFocusMs: totalFocusedMs(next, end),
    lastBoundary: cap,
    autoStopped: true,
  };
}

/** Rounded, but at least 1. */
export function wholeMinutes(durationMs: number): number {
  return Math.max(1, Math.round(durationMs / MINUTE_MS));
}

function nextPomodoroPhase(state: FocusTimerState, boundary: number): FocusTimerState {
  const begun = { ...state, phaseBase: 0, segStart: boundary };
  if (state.phase === 'break') return { ...begun, phase: 'focus' };
  const focusAccum = totalFocusedMs(state, boundary);
  return { ...begun, phase: 'break', cycles: state.cycles + 1, focusAccum };
}
