import { useAppleRemindersSync } from '#/settings/integrations/appleReminders/useAppleRemindersSync.ts';
import { useNotificationTaps } from '#/settings/notifications/useNotificationTaps.ts';
import { useReminders } from '#/settings/notifications/useReminders.ts';
import { useHomeWidgets } from '#/settings/widgets/useHomeWidgets.ts';

/** What runs only in the native app; a browser never loads it. */
export function NativeEffects() {
  useNotificationTaps();
  useReminders();
  useHomeWidgets();
  useAppleRemindersSync();
  return null;
}
