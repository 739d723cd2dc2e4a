import { isNativeApp } from '../device/platform.ts';
import {
  areLocalRemindersOff,
  checkLocalNotificationPermission,
  requestLocalNotificationPermission,
  switchLocalReminders,
} from './localNotificationService.ts';
import {
  currentPermission,
  getActiveSubscription,
  requestPermission,
  subscribePush,
} from './pushService.ts';

/** `granted` means that notifications reach this device; a browser also needs a subscription. */
export type NotificationStatus = 'idle' | 'granted' | 'denied' | 'unsupported';

type PermissionResult =
  | { ok: true }
  | {
      ok: false;
      /** The pupil can only allow notifications in the settings of the system or the browser. */
      denied: boolean;
      message: string;
    };

const NATIVE_REFUSAL =
  'Dein Gerät hat die Erlaubnis abgelehnt – in den Geräte-Einstellungen unter „Mitteilungen → pultino“ wieder aktivierbar.';
const BROWSER_REFUSAL =
  'Dein Browser hat die Erlaubnis abgelehnt. Du kannst sie in den Browser-Einstellungen wieder erlauben.';

/** Reads the status without asking the pupil for permission. */
export async function readNotificationStatus(): Promise<NotificationStatus> {
  if (isNativeApp()) {
    const permission = await checkLocalNotificationPermission();
    if (permission === 'granted' && areLocalRemindersOff()) return 'idle';
    return permission === 'granted' || permission === 'denied' ? permission : 'idle';
  }
  const permission = currentPermission();
  if (permission === 'denied' || permission === 'unsupported') return permission;
  return permission === 'granted' && (await getActiveSubscription()) ? 'granted' : 'idle';
}

/** Call this directly in a tap handler: some browsers show the prompt only then. */
export async function requestNotificationPermission(): Promise<PermissionResult> {
  if (isNativeApp()) {
    const answer = await requestLocalNotificationPermission();
    if (answer === 'granted') {
      switchLocalReminders(true);
      return { ok: true };
    }
    return { ok: false, denied: answer === 'denied', message: NATIVE_REFUSAL };
  }

  const answer = currentPermission() === 'granted' ? 'granted' : await requestPermission();
  if (answer !== 'granted') {
    return { ok: false, denied: answer === 'denied', message: BROWSER_REFUSAL };
  }
  const subscribed = await subscribePush();
  return subscribed.ok ? subscribed : { ok: false, denied: false, message: subscribed.error };
}
