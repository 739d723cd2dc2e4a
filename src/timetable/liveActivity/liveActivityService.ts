import { now } from '#/data/base/clock.ts';
import { startOfToday, todayPlusDays } from '#/data/base/dates.ts';
import { createWeekResolver } from '#/data/calendar/weekRotation.ts';
import { db } from '#/data/clients/database.ts';
import { isNativeApp, listenNative } from '#/data/device/platform.ts';
import { fetchFeatureFlags } from '#/data/services/featureFlagService.ts';
import { readRunningLessons } from '#/data/services/runningLessonService.ts';
import { fetchTimetableHolidays } from '#/data/services/timetableHolidayService.ts';
import type { AppData } from '#/data/store/core/types.ts';
import { buildLiveActivityDays, isDayRunning, type LiveActivityDay } from './liveActivityDays.ts';
import {
  endLessonActivity,
  getLiveActivitySupport,
  LIVE_ACTIVITY_PLUGIN,
  liveActivityPlugin,
} from './liveActivityPlugin.ts';
import {
  forgetLiveActivityRegistration,
  registerLiveActivityDevice,
} from './registrationService.ts';

const CALENDAR_DAYS = 14;

type GetData = () => AppData;

/** The days last handed to the native side; empty while the activity is off. */
let liveActivityDays: LiveActivityDay[] = [];
let isListeningForToken = false;
let running: Promise<void> | null = null;
let isCalledAgain = false;

/**
 * Brings the lock screen and the backend up to date. A call during a run joins that run, which then
 * also includes what has changed since it began.
 */
export function syncLessonLiveActivity(getState: GetData): Promise<void> {
  isCalledAgain = running !== null;
  running ??= syncUntilCurrent(getState).finally(() => {
    running = null;
  });
  return running;
}

async function syncUntilCurrent(getState: GetData): Promise<void> {
  let synced: AppData;
  do {
    isCalledAgain = false;
    synced = getState();
    await syncLiveActivitySchedule(getState).catch((error) =>
      console.warn('syncLessonLiveActivity error:', error),
    );
  } while (isCalledAgain && getState() !== synced);
}

async function syncLiveActivitySchedule(getState: GetData): Promise<void> {
  if (!isNativeApp()) return;
  const { liveActivity } = await fetchFeatureFlags();
  if (!liveActivity || !isSwitchedOn(getState())) return switchOff(getState);

  const { available, enabledBySystem } = await getLiveActivitySupport();
  if (!available || !enabledBySystem) return unregister(getState);

  const days = await comingDays(getState);
  // The pupil may have switched the live activity off while the holidays were loading.
  if (days.length === 0 || !isSwitchedOn(getState())) return switchOff(getState);

  liveActivityDays = days;
  listenForPushToken(getState);
  const answer = await liveActivityPlugin()?.syncSchedule({ days });
  const runningDay = answer?.activityId ? days.find((day) => isDayRunning(day, now())) : undefined;
  await registerLiveActivityDevice(getState().authUser?.id, days, runningDay?.dayId);
}

function isSwitchedOn({ settings }: AppData): boolean {
  return Boolean(settings?.notifications.liveActivities.enabled);
}

async function switchOff(getState: GetData): Promise<void> {
  await Promise.all([endLessonActivity(), unregister(getState)]);
}

function unregister(getState: GetData): Promise<void> {
  liveActivityDays = [];
  return registerLiveActivityDevice(getState().authUser?.id, []);
}

async function comingDays(getState: GetData): Promise<LiveActivityDay[]> {
  const holidays = await fetchTimetableHolidays(getState().settings);
  const lessonChanges = await db.lessonChanges
    .where('date')
    .between(startOfToday(), todayPlusDays(CALENDAR_DAYS).getTime())
    .toArray();
  const state = getState();
  const timetable = {
    lessons: await readRunningLessons(state),
    lessonChanges,
    absences: state.allYearAbsences,
    holidays,
    weekOf: createWeekResolver(state.settings?.weekRotation, holidays),
  };
  return buildLiveActivityDays(timetable, state.subjects, CALENDAR_DAYS);
}

function listenForPushToken(getState: GetData): void {
  if (isListeningForToken) return;
  isListeningForToken = true;
  listenNative(LIVE_ACTIVITY_PLUGIN, 'pushTokenChanged', () => {
    forgetLiveActivityRegistration();
    void registerLiveActivityDevice(getState().authUser?.id, liveActivityDays);
  });
}
