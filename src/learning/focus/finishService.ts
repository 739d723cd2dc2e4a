import type { StoreApi } from 'zustand';
import { now } from '#/data/base/clock.ts';
import { dayStartMs } from '#/data/base/dates.ts';
import { db } from '#/data/clients/database.ts';
import { reviewTimes } from '#/data/decks/leitner.ts';
import { type FocusTimerState, totalFocusedMs } from '#/data/device/focusTimerState.ts';
import type { FocusSession } from '#/data/model/records.ts';
import type { AppData } from '#/data/store/core/types.ts';
import { studyDays } from '#/data/study/streaks.ts';
import { getFocusTimerState, reloadFocusTimerState, resetFocusTimer } from './focusTimer.ts';
import { type OpenFocusSession, saveOpenFocusSession } from './openSessionService.ts';
import { FOCUS_SESSION_MAX_MS, wholeMinutes } from './timerRun.ts';

export const FOCUS_SESSION_END_EVENT = 'fokus-timer-session-end';

const MIN_SESSION_MS = 1000;
const LOAD_WAIT_MS = 10_000;
const FINISH_LOCK = 'fokus-timer-finish';

type AppState = AppData & {
  addFocusSession(session: Omit<FocusSession, 'id'>): Promise<unknown>;
};

/** What the timer needs of the app's store. */
export type AppStore = Pick<StoreApi<AppState>, 'getState' | 'subscribe'>;

export interface FocusSessionEndDetail {
  minutes: number;
  /** True if the pupil had not studied on this day, neither with the timer nor with flashcards. */
  streakExtended: boolean;
}

let isFinishing = false;

/**
 * Saves the run and resets the timer. Null when nothing was saved: the run is too short, is already
 * being saved, another tab has saved or discarded it, or the pupil has to say how long it was. When
 * saving fails it throws, and the run stays.
 */
export async function finishFocusSessionOnce(
  store: AppStore,
  focusedMs?: number,
): Promise<FocusSessionEndDetail | null> {
  if (isFinishing) return null;
  const run = getFocusTimerState();
  const totalMs = focusedMs ?? totalFocusedMs(run, now());
  if (totalMs < MIN_SESSION_MS) {
    resetFocusTimer();
    return null;
  }

  isFinishing = true;
  try {
    await waitForStoreLoaded(store);
    const finish = () => finishFocusSession(store.getState(), run, totalMs);
    return await (navigator.locks ? navigator.locks.request(FINISH_LOCK, finish) : finish());
  } finally {
    isFinishing = false;
  }
}

async function finishFocusSession(
  app: AppState,
  run: FocusTimerState,
  focusedMs: number,
): Promise<FocusSessionEndDetail | null> {
  const isStillCurrent = () => getFocusTimerState().sessionStart === run.sessionStart;
  reloadFocusTimerState();
  if (!isStillCurrent()) return null;

  const startedAt = run.sessionStart ?? now() - focusedMs;
  // Despite the lock, another tab may have saved the run before this tab learns of the reset.
  const isSaved = (await db.focusSessions.where('startedAt').equals(startedAt).count()) > 0;
  if (!isSaved && run.certainMs !== undefined) {
    parkRun(run, { stoppedAt: now(), suggestedMs: focusedMs, isFinished: true });
    return null;
  }

  const { subjectId, gradeId, mode } = run;
  const session = { subjectId, gradeId, mode, focusedMs, startedAt, endedAt: now() };
  const detail = isSaved ? null : await addSession(app, session);
  if (isStillCurrent()) resetFocusTimer();
  if (detail) announceSession(detail);
  return detail;
}

/** Ends a run of uncertain length: the pupil is asked for it. */
export function parkRun(
  { mode, subjectId, gradeId, sessionStart }: FocusTimerState,
  end: Pick<OpenFocusSession, 'stoppedAt' | 'suggestedMs' | 'isFinished'>,
): void {
  const startedAt = sessionStart ?? end.stoppedAt - FOCUS_SESSION_MAX_MS;
  saveOpenFocusSession({ ...end, startedAt, mode, subjectId, gradeId });
  resetFocusTimer();
}

/** Stores the session, and returns what to announce. */
export async function addSession(
  app: AppState,
  session: Omit<FocusSession, 'id'>,
): Promise<FocusSessionEndDetail> {
  const reviews = reviewTimes(app.flashcards, app.settings?.reviewDays);
  const days = studyDays(app.focusSessions, reviews);
  await app.addFocusSession(session);
  return {
    minutes: wholeMinutes(session.focusedMs),
    streakExtended: !days.includes(dayStartMs(session.startedAt)),
  };
}

export function announceSession(detail: FocusSessionEndDetail): void {
  window.dispatchEvent(new CustomEvent(FOCUS_SESSION_END_EVENT, { detail }));
}

async function waitForStoreLoaded(store: AppStore): Promise<void> {
  if (store.getState().loaded) return;
  await new Promise<void>((resolve) => {
    const timer = setTimeout(proceed, LOAD_WAIT_MS);
    const unsubscribe = store.subscribe(({ loaded }) => loaded && proceed());
    function proceed() {
      clearTimeout(timer);
      unsubscribe();
      resolve();
    }
  });
}
