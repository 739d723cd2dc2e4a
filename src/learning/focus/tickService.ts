import { now } from '#/data/base/clock.ts';
import type { FocusTimerState } from '#/data/device/focusTimerState.ts';
import { playFocusChime } from './chimeService.ts';
import { type AppStore, finishFocusSessionOnce } from './finishService.ts';
import { getFocusTimerState, resetFocusTimer, updateFocusTimer } from './focusTimer.ts';
import { saveOpenFocusSession } from './openSessionService.ts';
import { advanceFocusTimer, FOCUS_SESSION_MAX_MS } from './timerRun.ts';

/** A phase that ended longer ago than this makes no sound. */
const CHIME_MAX_DELAY_MS = 5000;
const FIRST_RETRY_MS = 1000;
const LONGEST_RETRY_MS = 60_000;

/** The tries to save an ended countdown: until one succeeds, every tick detects the end again. */
let ending = { boundary: 0, tries: 0, nextTryAt: 0 };

export function tickFocusTimer(store: AppStore): void {
  const time = now();
  const result = advanceFocusTimer(getFocusTimerState(), time);
  const { next, transitions, lastBoundary, finishedFocusMs = 0 } = result;
  if (lastBoundary === undefined) return;

  const isChimeDue = time - lastBoundary < CHIME_MAX_DELAY_MS;
  if (result.autoStopped) {
    parkRun(next, lastBoundary, finishedFocusMs);
  } else if (transitions.includes('session-end')) {
    if (ending.boundary !== lastBoundary) {
      ending = { boundary: lastBoundary, tries: 0, nextTryAt: time };
      if (isChimeDue) playFocusChime('big');
    }
    if (time >= ending.nextTryAt) saveEndedRun(store, finishedFocusMs);
  } else {
    updateFocusTimer(() => next);
    if (isChimeDue) playFocusChime('small');
  }
}

function parkRun(run: FocusTimerState, stoppedAt: number, suggestedMs: number): void {
  const { mode, subjectId, gradeId, sessionStart } = run;
  const startedAt = sessionStart ?? stoppedAt - FOCUS_SESSION_MAX_MS;
  saveOpenFocusSession({ startedAt, stoppedAt, suggestedMs, mode, subjectId, gradeId });
  resetFocusTimer();
}

function saveEndedRun(store: AppStore, focusedMs: number): void {
  ending.nextTryAt = now() + Math.min(LONGEST_RETRY_MS, FIRST_RETRY_MS * 2 ** ending.tries);
  ending.tries += 1;
  finishFocusSessionOnce(store, focusedMs).catch((error) =>
    console.warn('finishFocusSession error:', error),
  );
}
