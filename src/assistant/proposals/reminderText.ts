import {
  calendarDaysBetween,
  formatClockMinutes,
  minuteOfDay,
  relativeDayText,
} from '#/data/base/dates.ts';
import { isNativeApp } from '#/data/device/platform.ts';
import type { NotificationSettings } from '#/data/model/settings.ts';
import { moveOutOfQuietHours } from '#/data/reminders/quietHours.ts';
import { planReminderCandidates, type ReminderRecords } from '#/data/reminders/recordReminders.ts';
import type { NotificationStatus } from '#/data/services/notificationPermissionService.ts';
import type { AppData } from '#/data/store/core/types.ts';
import type { AssistantContext } from '../questions/answer.ts';
import { shortDateLabel } from '../questions/answerDays.ts';

const ASKS_FOR_REMINDER = /(?:^|\s)erinner/i;

interface ReminderContext {
  context: Pick<AssistantContext, 'message' | 'notifications' | 'config'>;
  now: Date;
}

export interface ReminderSources extends Pick<AppData, 'settings' | 'authUser'> {
  notificationStatus: NotificationStatus;
}

/**
 * Null where no reminder can come: in a browser without an account. Not `enabled` while none reaches
 * this device, for instance after the pupil has signed out and in again.
 */
export function reminderSettings({
  settings,
  authUser,
  notificationStatus,
}: ReminderSources): NotificationSettings | null | undefined {
  if (!isNativeApp() && !authUser) return null;
  const isOff = notificationStatus !== 'granted';
  return settings && isOff
    ? { ...settings.notifications, enabled: false }
    : settings?.notifications;
}

/** Says when the reminder of a new entry comes, or why none does, if the pupil has asked for one. */
export function reminderText(
  entry: Partial<Pick<ReminderRecords, 'tasks' | 'grades'>>,
  { context, now }: ReminderContext,
): string {
  const { message = '', notifications, config } = context;
  if (notifications === undefined || !ASKS_FOR_REMINDER.test(message)) return '';
  if (!notifications) return ' Erinnern kann ich dich im Browser aber nur mit einem Konto.';
  if (!notifications.enabled) {
    return ' Erinnerungen sind hier noch aus: Einschalten kannst du sie in den Einstellungen unter „Benachrichtigungen“.';
  }

  const records = { tasks: [], grades: [], subjects: [], absences: [], kindNames: config };
  const reminders = planReminderCandidates(now.getTime(), notifications, { ...records, ...entry });
  if (reminders.length === 0) return ' Eine Erinnerung kommt nur vor einem späteren Tag.';
  const at = Math.min(
    ...reminders.map(({ triggerAt }) => moveOutOfQuietHours(triggerAt, notifications.quietHours)),
  );
  const offset = calendarDaysBetween(at, now);
  const day = offset <= 1 ? relativeDayText(offset) : `am ${shortDateLabel(at)}`;
  return ` Die Erinnerung kommt ${day} um ${formatClockMinutes(Math.floor(minuteOfDay(new Date(at))))}.`;
}
