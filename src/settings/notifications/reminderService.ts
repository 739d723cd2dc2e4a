import { now } from '#/data/base/clock.ts';
import { createQueue } from '#/data/base/inOrder.ts';
import { createDayResolver } from '#/data/calendar/dayResolution.ts';
import { withReminderDays } from '#/data/calendar/dueDays.ts';
import { createWeekResolver } from '#/data/calendar/weekRotation.ts';
import type { Holiday } from '#/data/model/records.ts';
import type { AppSettings, NotificationSettings } from '#/data/model/settings.ts';
import { moveOutOfQuietHours, quietPeriodAt } from '#/data/reminders/quietHours.ts';
import {
  planReminderCandidates,
  type ReminderCandidate,
  type ReminderRecords,
} from '#/data/reminders/recordReminders.ts';
import {
  areLocalRemindersOff,
  checkLocalNotificationPermission,
  ensureNotificationChannel,
  localNotifications,
  notificationIdForKey,
  toLocalNotification,
} from '#/data/services/localNotificationService.ts';
import { readRunningLessons } from '#/data/services/runningLessonService.ts';
import { fetchTimetableHolidays } from '#/data/services/timetableHolidayService.ts';
import type { AppData } from '#/data/store/core/types.ts';
import { isLookingBack } from '#/data/years/runningSchool.ts';
import { shownGradingSettings } from '#/grades/rules/gradingRules.ts';
import { planLessonReminders } from './lessonReminders.ts';
import { readDelivered, readManagedIds, storeScheduled } from './reminderStorage.ts';

/** iOS keeps 64 pending notifications per app. The focus timer and the test reminder need some. */
const MAX_LOCAL_NOTIFICATIONS = 60;
const TEST_DELAY_MS = 3000;

/** Runs are queued, because each one needs the ids that the previous one has stored. */
const inTurn = createQueue();

/** Replaces the scheduled reminders with those that the planner needs now. */
export async function rescheduleReminders(getState: () => AppData): Promise<void> {
  if (!localNotifications()) return;
  await inTurn(async () => {
    const state = getState();
    if (!state.settings?.notifications.enabled || areLocalRemindersOff()) return cancelAll();
    if (isLookingBack(state)) return;
    if ((await checkLocalNotificationPermission()) !== 'granted') return;
    await ensureNotificationChannel();
    await scheduleAll(state, state.settings, await fetchLessonHolidays(state.settings));
  });
}

/** Cancels all reminders except for the test reminder and the notification of the focus timer. */
export async function cancelManagedNotifications(): Promise<void> {
  if (localNotifications()) await inTurn(cancelAll);
}

export async function sendTestReminder(): Promise<void> {
  await ensureNotificationChannel();
  const content = {
    key: 'local-test-notification',
    title: 'Test geklappt!',
    body: 'Wenn du das siehst, funktionieren lokale Erinnerungen auf diesem Gerät.',
    url: '/einstellungen?section=notifications',
  };
  await localNotifications()?.schedule({
    notifications: [toLocalNotification(content, { at: new Date(now() + TEST_DELAY_MS) })],
  });
}

async function scheduleAll(state: AppData, settings: AppSettings, holidays: Holiday[]) {
  const time = now();
  const delivered = readDelivered(time);
  const weekOf = createWeekResolver(settings.weekRotation, holidays);
  const timetable = {
    ...state,
    lessons: await readRunningLessons(state),
    absences: state.allYearAbsences,
    weekOf,
    holidays,
  };
  const ofLessons = planLessonReminders(time, settings.notifications, timetable);
  const tasks = withReminderDays(state.tasks, createDayResolver(timetable));
  const records = { ...state, tasks, kindNames: shownGradingSettings(state) };
  const ofRecords = recordReminders(time, settings.notifications, records, delivered);
  const notifications = [
    ...ofLessons.map((reminder) => toLocalNotification(reminder, reminder.schedule)),
    ...ofRecords.map((reminder) =>
      toLocalNotification(reminder, { at: new Date(reminder.triggerAt) }),
    ),
  ]
    // Weekly reminders have no `at`. They come first, so they are kept if there are too many.
    .sort((a, b) => (a.schedule?.at?.getTime() ?? 0) - (b.schedule?.at?.getTime() ?? 0))
    .slice(0, MAX_LOCAL_NOTIFICATIONS);

  const ids = notifications.map(({ id }) => id);
  // Delivered reminders are not cancelled, because that would remove them from the screen.
  await cancel(readManagedIds().filter((id) => !ids.includes(id) && !delivered.has(id)));
  if (notifications.length > 0) await localNotifications()?.schedule({ notifications });

  const pending = ofRecords
    .map(({ key, triggerAt }) => [notificationIdForKey(key), triggerAt] as const)
    .filter(([id]) => ids.includes(id));
  storeScheduled(ids, new Map([...delivered, ...pending]));
}

function recordReminders(
  time: number,
  settings: NotificationSettings,
  records: ReminderRecords,
  delivered: Map<number, number>,
): ReminderCandidate[] {
  const wasShown = (key: string) => delivered.has(notificationIdForKey(key));
  // In quiet hours, what fell due since they began is still to come.
  const since = quietPeriodAt(time, settings.quietHours)?.start ?? time;
  return planReminderCandidates(since, settings, records)
    .filter(({ key, isLate }) => !(isLate && wasShown(key)))
    .map((reminder) => ({
      ...reminder,
      triggerAt: moveOutOfQuietHours(reminder.triggerAt, settings.quietHours),
    }));
}

async function fetchLessonHolidays(settings: AppSettings): Promise<Holiday[]> {
  if (!settings.region) return [];
  return fetchTimetableHolidays(settings).catch(() => []);
}

async function cancelAll(): Promise<void> {
  await cancel(readManagedIds());
  storeScheduled([], readDelivered(now()));
}

async function cancel(ids: number[]): Promise<void> {
  if (ids.length === 0) return;
  await localNotifications()?.cancel({ notifications: ids.map((id) => ({ id })) });
}
