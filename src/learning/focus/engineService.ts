import {
  FOCUS_TIMER_CHANGE_EVENT,
  FOCUS_TIMER_STORAGE_KEY,
} from '#/data/device/focusTimerState.ts';
import { listenNative } from '#/data/device/platform.ts';
import type { AppData } from '#/data/store/core/types.ts';
import { shownGradingSettings } from '#/grades/rules/gradingRules.ts';
import { prepareFocusChime } from './chimeService.ts';
import type { AppStore } from './finishService.ts';
import { syncFocusLiveActivity } from './focusActivityService.ts';
import { focusTarget } from './focusTarget.ts';
import { getFocusTimerState, reloadFocusTimerState, subscribeFocusTimer } from './focusTimer.ts';
import { syncFocusPhaseEndNotification } from './phaseEndNotificationService.ts';
import { syncLearningStatusShare, withdrawLearningStatusNow } from './statusShareService.ts';
import { tickFocusTimer } from './tickService.ts';
import { FOCUS_TICK_MS } from './timerRun.ts';
import { FOCUS_TIMER_CONFIG_KEY } from './timerStorageService.ts';

/** A storage event has the key null when the whole storage was cleared. */
const TIMER_KEYS = [FOCUS_TIMER_STORAGE_KEY, FOCUS_TIMER_CONFIG_KEY, null];

let focusEffectsStarted = false;
let focusTickTimer: ReturnType<typeof setInterval> | undefined;

/** Keeps a started focus timer running on every screen, for as long as the app is open. */
export function startFocusTimerEngine(store: AppStore): void {
  if (focusEffectsStarted) return;
  focusEffectsStarted = true;

  const sync = () => syncFocusSideEffects(store);
  function catchUp() {
    // A tab that was frozen has missed what other tabs did to the timer.
    reloadFocusTimerState();
    tickFocusTimer(store);
    sync();
  }

  subscribeFocusTimer(sync);
  // Browsers allow sound only after a tap has prepared it. This is the tap that starts the
  // timer, or the first one after a reload.
  window.addEventListener('click', () => {
    if (getFocusTimerState().running) prepareFocusChime();
  });
  store.subscribe((state, before) => {
    if (watchedText(state) !== watchedText(before)) sync();
  });
  window.addEventListener(FOCUS_TIMER_CHANGE_EVENT, reloadFocusTimerState);
  window.addEventListener('storage', ({ key }) => {
    if (TIMER_KEYS.includes(key)) reloadFocusTimerState();
  });
  document.addEventListener('visibilitychange', () => {
    if (document.visibilityState === 'visible') catchUp();
  });
  listenNative<{ isActive: boolean }>('App', 'appStateChange', ({ isActive }) => {
    if (isActive) catchUp();
  });
  window.addEventListener('pagehide', ({ persisted }) => {
    if (!persisted) withdrawLearningStatusNow();
  });
  catchUp();
}

function syncFocusSideEffects(store: AppStore): void {
  const app = store.getState();
  const state = getFocusTimerState();
  const config = shownGradingSettings(app);
  const target = focusTarget(state, app.subjects, app.allYearGrades, config);
  syncFocusLiveActivity(state, target, app);
  syncFocusPhaseEndNotification(state);
  syncTicker(store, state.running);
  syncLearningStatusShare(state, target, app);
}

function syncTicker(store: AppStore, isRunning: boolean): void {
  if (isRunning) {
    focusTickTimer ??= setInterval(() => tickFocusTimer(store), FOCUS_TICK_MS);
    return;
  }
  clearInterval(focusTickTimer);
  focusTickTimer = undefined;
}

function watchedText({ loaded, authUser, settings }: AppData): string {
  return [
    loaded,
    authUser?.id,
    settings?.notifications.liveActivities.enabled,
    settings?.shareLearningStatusWithFriends,
  ].join('|');
}
