import type { PermissionState } from '@capacitor/core';
import type {
  LocalNotificationSchema,
  LocalNotificationsPlugin,
  Schedule,
} from '@capacitor/local-notifications';
import { readStored, removeStored, writeStored } from '../device/deviceStorage.ts';
import { isAndroid, nativePlugin } from '../device/platform.ts';
import type { ReminderContent } from '../reminders/recordReminders.ts';

const NOTIFICATION_CHANNEL_ID = 'pultino_main';
const SWITCHED_OFF_KEY = 'merkheft.localNotif.switchedOff';

/** Null outside the native shell. */
export function localNotifications(): LocalNotificationsPlugin | null {
  return nativePlugin<LocalNotificationsPlugin>('LocalNotifications');
}

/**
 * The FNV-1a hash of the key, as the positive 32-bit integer that the plugin requires. A
 * notification replaces a pending one with the same id.
 */
export function notificationIdForKey(key: string): number {
  let hash = 2_166_136_261;
  for (let index = 0; index < key.length; index += 1) {
    hash = Math.imul(hash ^ key.charCodeAt(index), 16_777_619) >>> 0;
  }
  return hash % 2_147_483_647 || 1;
}

export function toLocalNotification(
  { key, title, body, url }: ReminderContent,
  schedule: Schedule,
): LocalNotificationSchema {
  return {
    id: notificationIdForKey(key),
    title,
    body,
    channelId: NOTIFICATION_CHANNEL_ID,
    schedule: { ...schedule, allowWhileIdle: true },
    extra: { url },
  };
}

/** Whether the pupil has switched reminders off, which applies only to this device. */
export function areLocalRemindersOff(): boolean {
  return readStored(SWITCHED_OFF_KEY) !== null;
}

export function switchLocalReminders(isOn: boolean): void {
  if (isOn) removeStored(SWITCHED_OFF_KEY);
  else writeStored(SWITCHED_OFF_KEY, '1');
}

export async function checkLocalNotificationPermission(): Promise<PermissionState> {
  return (await localNotifications()?.checkPermissions())?.display ?? 'denied';
}

export async function requestLocalNotificationPermission(): Promise<PermissionState> {
  return (await localNotifications()?.requestPermissions())?.display ?? 'denied';
}

/** Android shows no notification without its channel. Never fails. */
export async function ensureNotificationChannel(): Promise<void> {
  if (!isAndroid()) return;
  await localNotifications()
    ?.createChannel({
      id: NOTIFICATION_CHANNEL_ID,
      name: 'Pultino Erinnerungen',
      description: 'Erinnerungen an Hausaufgaben, Prüfungen und Stundenbeginn',
      importance: 4,
      visibility: 1,
      vibration: true,
    })
    .catch((error) => console.warn('Notification-Channel konnte nicht erstellt werden:', error));
}
