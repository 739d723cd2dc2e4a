import { now } from '#/data/base/clock.ts';
import { MINUTE_MS } from '#/data/base/dates.ts';
import { totalFocusedMs } from '#/data/device/focusTimerState.ts';
import { playFocusChime } from './chimeService.ts';
import { type AppStore, finishFocusSessionOnce, parkRun } from './finishService.ts';
import { getFocusTimerState, updateFocusTimer } from './focusTimer.ts';
import { advanceFocusTimer, focusPhaseEnd } from './timerRun.ts';

/** A phase that ended longer ago than this makes no sound. */
const CHIME_MAX_DELAY_MS = 5000;
/** Focus time without the pupil that needs no question. */
const SHORT_ABSENCE_MS = 5 * MINUTE_MS;
const FIRST_RETRY_MS = 1000;
const LONGEST_RETRY_MS = 60_000;

/** The tries to save an ended countdown: until one succeeds, every tick detects the end again. */
let ending = { boundary: 0, tries: 0, nextTryAt: 0 };

export function tickFocusTimer(store: AppStore): void {
  const time = now();
  const run = getFocusTimerState();
  const result = advanceFocusTimer(run, time);
  const { next, transitions, lastBoundary, finishedFocusMs = 0 } = result;
  if (lastBoundary === undefined) {
    forgetShortAbsence(time);
    return;
  }

  const isChimeDue = time - lastBoundary < CHIME_MAX_DELAY_MS;
  if (result.autoStopped) {
    parkRun(next, { stoppedAt: lastBoundary, suggestedMs: finishedFocusMs });
  } else if (transitions.includes('session-end')) {
    if (ending.boundary !== lastBoundary) {
      ending = { boundary: lastBoundary, tries: 0, nextTryAt: time };
      if (isChimeDue) playFocusChime('big');
    }
    if (time >= ending.nextTryAt) saveEndedRun(store, finishedFocusMs);
  } else {
    const firstEnd = focusPhaseEnd(run) ?? time;
    const isSeen = time - firstEnd < CHIME_MAX_DELAY_MS && !document.hidden;
    const certainMs = isSeen ? next.certainMs : (next.certainMs ?? totalFocusedMs(run, firstEnd));
    updateFocusTimer(() => ({ ...next, certainMs }));
    forgetShortAbsence(time);
    if (isChimeDue) playFocusChime('small');
  }
}

/** A pupil who looks at the timer soon after a phase has ended is still learning. */
function forgetShortAbsence(time: number): void {
  const { certainMs } = getFocusTimerState();
  if (document.hidden || certainMs === undefined) return;
  updateFocusTimer((run) =>
    totalFocusedMs(run, time) - certainMs > SHORT_ABSENCE_MS
      ? run
      : { ...run, certainMs: undefined },
  );
}

function saveEndedRun(store: AppStore, focusedMs: number): void {
  ending.nextTryAt = now() + Math.min(LONGEST_RETRY_MS, FIRST_RETRY_MS * 2 ** ending.tries);
  ending.tries += 1;
  finishFocusSessionOnce(store, focusedMs).catch((error) =>
    console.warn('finishFocusSession error:', error),
  );
}
