import { formatClock, formatDurationMs, MINUTE_MS } from '#/data/base/dates.ts';
import {
  type FocusTimerState,
  focusClockMs,
  focusPhaseLengthMs,
  focusPhasePercent,
  totalFocusedMs,
} from '#/data/device/focusTimerState.ts';
import { Ruler } from '#/shell/kit/ProgressBar.tsx';
import { useFocusTimerNow } from './useFocusTimer.ts';

// Small components, because they render four times a second while the timer runs.

const MAX_TICKS = 60;

export function FocusClock({ state }: { state: FocusTimerState }) {
  return formatClock(focusClockMs(state, useFocusTimerNow()));
}

export function FocusedTime({ state }: { state: FocusTimerState }) {
  return `${formatDurationMs(totalFocusedMs(state, useFocusTimerNow()))} fokussiert`;
}

export function PhaseRuler({ state, className }: { state: FocusTimerState; className: string }) {
  const percent = focusPhasePercent(state, useFocusTimerNow());
  const label = 'Fortschritt der Phase';
  return <Ruler percent={percent} ticks={phaseTicks(state)} label={label} className={className} />;
}

/** One tick for each minute, unless that would be too few or too many to look like a ruler. */
function phaseTicks(state: FocusTimerState): number {
  const minutes = (focusPhaseLengthMs(state) ?? 0) / MINUTE_MS;
  return minutes >= 20 && minutes <= MAX_TICKS ? minutes : 30;
}
