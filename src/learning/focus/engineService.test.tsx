import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { setClock } from '#/data/base/clock.ts';
import { db } from '#/data/clients/database.ts';
import { FOCUS_TIMER_STORAGE_KEY } from '#/data/device/focusTimerState.ts';
import { DEFAULT_SETTINGS } from '#/data/model/settings.ts';
import { useAppStore } from '#/data/store/store.ts';
import * as presence from '#/social/presence/presenceService.ts';
import { buildFlashcard, buildFocusSession } from '#/testing/buildRecords.ts';
import { pretendNativeShell } from '#/testing/nativeShell.ts';
import { startWithYear } from '#/testing/testStore.ts';
import { playFocusChime, prepareFocusChime } from './chimeService.ts';
import { startFocusTimerEngine } from './engineService.ts';
import { finishFocusSessionOnce } from './finishService.ts';
import {
  bindFocusSubject,
  forgetFocusTimer,
  getFocusTimerState,
  pauseFocusTimer,
  setFocusMode,
  startFocusTimer,
} from './focusTimer.ts';
import { getOpenFocusSessionSnapshot, saveOpenFocusSession } from './openSessionService.ts';
import { tickFocusTimer } from './tickService.ts';
import { FOCUS_TIMER_CONFIG_KEY } from './timerStorageService.ts';

vi.mock('./chimeService.ts');
vi.mock('#/social/presence/presenceService.ts');

const SETTINGS = { ...DEFAULT_SETTINGS, id: 'app' } as const;
const MINUTE = 60_000;
let start = new Date(2026, 9, 20, 15).getTime();
const goTo = (ms: number) => setClock(start + ms);
const finish = () => finishFocusSessionOnce(useAppStore);

beforeEach(async () => {
  start += MINUTE;
  goTo(0);
  await startWithYear();
  startFocusTimerEngine(useAppStore);
});

afterEach(() => {
  forgetFocusTimer();
  pretendNativeShell('web');
  setClock(null);
  vi.restoreAllMocks();
  vi.clearAllMocks();
});

test('only the first session of a day extends the streak, and a run under a second is not saved', async () => {
  const details = [];
  for (const [from, to] of [
    [0, 999],
    [1000, 90_999],
    [91_000, 181_000],
  ]) {
    goTo(from);
    startFocusTimer();
    goTo(to);
    details.push(await finish());
  }
  expect(details).toEqual([
    null,
    { minutes: 1, streakExtended: true },
    { minutes: 2, streakExtended: false },
  ]);
  expect(localStorage.getItem(FOCUS_TIMER_STORAGE_KEY)).toBeNull();
});

test('a timer that was paused overnight goes on for what is left of its four hours', () => {
  setFocusMode('stopwatch');
  startFocusTimer();
  goTo(12 * MINUTE);
  pauseFocusTimer();
  const nextDay = 1440 * MINUTE;
  goTo(nextDay);
  startFocusTimer();
  goTo(nextDay + 227 * MINUTE);
  tickFocusTimer(useAppStore);
  expect(getFocusTimerState().running).toBe(true);
  goTo(nextDay + 228 * MINUTE);
  tickFocusTimer(useAppStore);
  expect(getFocusTimerState().running).toBe(false);
  expect(getOpenFocusSessionSnapshot()?.suggestedMs).toBe(240 * MINUTE);
  saveOpenFocusSession(null);
});

test.each<
  [
    rule: string,
    looksAt: number[],
    endsAt: number,
    asked: number | undefined,
    saved: number | undefined,
  ]
>([
  ['that was put away, the pupil is asked', [], 200, 170, undefined],
  ['whose next phase began without the pupil, they are asked', [], 50, 45, undefined],
  ['that was put away only for its break, it is saved', [], 28, undefined, 25],
  ['of a pupil who looks when each phase begins, it is saved', [31, 61], 85, undefined, 75],
])('at the end of a pomodoro %s', async (_rule, looksAt, endsAt, asked, saved) => {
  startFocusTimer();
  for (const minute of [...looksAt, endsAt]) {
    goTo(minute * MINUTE);
    tickFocusTimer(useAppStore);
  }
  expect((await finish())?.minutes).toBe(saved);
  expect(getOpenFocusSessionSnapshot()?.suggestedMs).toBe(asked && asked * MINUTE);
  expect(getFocusTimerState().sessionStart).toBeNull();
  saveOpenFocusSession(null);
});

test('a session does not extend the streak if flashcards have counted on that day', async () => {
  useAppStore.setState({ flashcards: [buildFlashcard({ reviewedAt: start - MINUTE })] });
  startFocusTimer();
  goTo(MINUTE);
  expect(await finish()).toEqual({ minutes: 1, streakExtended: false });
});

test('a countdown that could not be saved chimes only once, and saving is retried after a delay', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const addFocusSession = vi
    .fn(useAppStore.getState().addFocusSession)
    .mockRejectedValueOnce(new Error('full'));
  useAppStore.setState({ addFocusSession });
  setFocusMode('timer');
  startFocusTimer();

  goTo(30 * MINUTE);
  tickFocusTimer(useAppStore);
  await vi.waitFor(() => expect(console.warn).toHaveBeenCalled());
  goTo(30 * MINUTE + 250);
  tickFocusTimer(useAppStore);
  await db.focusSessions.count();
  expect(addFocusSession).toHaveBeenCalledOnce();

  goTo(30 * MINUTE + 1000);
  await vi.waitFor(() => expect(getFocusTimerState().sessionStart).toBeNull());
  expect(await db.focusSessions.toArray()).toMatchObject([{ focusedMs: 30 * MINUTE }]);
  expect(playFocusChime).toHaveBeenCalledOnce();
});

test.each([
  ['has discarded', async () => localStorage.removeItem(FOCUS_TIMER_STORAGE_KEY), 0],
  ['has saved', () => db.focusSessions.add(buildFocusSession(start, 5)), 1],
])('a run that another tab %s is not saved by this tab', async (_what, otherPage, count) => {
  startFocusTimer();
  goTo(5 * MINUTE);
  await otherPage();
  expect(await finish()).toBeNull();
  expect(await db.focusSessions.count()).toBe(count);
  expect(getFocusTimerState().running).toBe(false);
});

test('the tap that starts a run prepares the sound, as browsers require', () => {
  document.body.click();
  expect(prepareFocusChime).not.toHaveBeenCalled();
  const start = document.body.appendChild(document.createElement('button'));
  start.onclick = startFocusTimer;
  start.click();
  expect(prepareFocusChime).toHaveBeenCalledOnce();
});

test('a run is saved even when writing to localStorage fails', async () => {
  vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
    throw new Error('full');
  });
  startFocusTimer();
  goTo(5 * MINUTE);
  expect(await finish()).toMatchObject({ minutes: 5 });
});

test('an idle timer adopts the phase lengths set in another tab, but keeps its subject and test', () => {
  bindFocusSubject('maths', 'test');
  localStorage.setItem(FOCUS_TIMER_CONFIG_KEY, JSON.stringify({ timerMin: 45 }));
  dispatchEvent(new StorageEvent('storage', { key: FOCUS_TIMER_CONFIG_KEY }));
  expect(getFocusTimerState()).toMatchObject({ timerMin: 45, subjectId: 'maths', gradeId: 'test' });
});

test('a pause reaches the lock screen even if the start is still being sent there, and cancels the notification', async () => {
  const notifications = { ...SETTINGS.notifications, liveActivities: { enabled: true } };
  useAppStore.setState({ settings: { ...SETTINGS, notifications } });
  const started = Promise.withResolvers<void>();
  const startFocusActivity = vi.fn((_options) => started.promise);
  const endFocusActivity = vi.fn();
  const notices: unknown[] = [];
  pretendNativeShell('ios', {
    LiveActivityPlugin: { startFocusActivity, endFocusActivity },
    LocalNotifications: {
      schedule: (options: { notifications: object[] }) => notices.push(...options.notifications),
      cancel: () => notices.push('cancelled'),
    },
  });

  startFocusTimer();
  goTo(MINUTE);
  pauseFocusTimer();
  started.resolve();
  await vi.waitFor(() =>
    expect([startFocusActivity.mock.calls.length, notices.length]).toEqual([2, 2]),
  );
  expect(startFocusActivity.mock.lastCall?.[0].state).toMatchObject({
    phase: 'paused',
    focusedSeconds: 60,
  });
  expect(notices).toMatchObject([
    {
      id: 832_877_210,
      title: 'Fokusphase vorbei',
      schedule: { at: new Date(start + 25 * MINUTE) },
    },
    'cancelled',
  ]);

  forgetFocusTimer();
  await vi.waitFor(() => expect(endFocusActivity).toHaveBeenCalledOnce());
});

test('turning off status sharing during a run withdraws the status at once', async () => {
  useAppStore.setState({
    settings: SETTINGS,
    authUser: { id: 'lena', email: 'lena@example.org' },
  });
  startFocusTimer();
  await vi.waitFor(() => expect(presence.shareLearningPresence).toHaveBeenCalledOnce());

  useAppStore.setState({
    settings: { ...SETTINGS, shareLearningStatusWithFriends: false },
  });
  await vi.waitFor(() => expect(presence.clearLearningPresence).toHaveBeenCalledOnce());
});

test('the status is shared again every 30 seconds, as the first request may have failed', async () => {
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
  useAppStore.setState({ settings: SETTINGS, authUser: { id: 'lena' } });
  startFocusTimer();
  vi.advanceTimersByTime(30_000);
  await vi.waitFor(() => expect(presence.shareLearningPresence).toHaveBeenCalledTimes(2));

  pauseFocusTimer();
  vi.advanceTimersByTime(60_000);
  await vi.waitFor(() => expect(presence.clearLearningPresence).toHaveBeenCalledOnce());
  expect(presence.shareLearningPresence).toHaveBeenCalledTimes(2);
  vi.useRealTimers();
});
