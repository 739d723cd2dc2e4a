import { useState } from 'react';
import { isNativeApp } from '#/data/device/platform.ts';
import type { NotificationSettings } from '#/data/model/settings.ts';
import { requestNotificationPermission } from '#/data/services/notificationPermissionService.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useAction } from '#/shell/hooks/useAction.ts';
import { useNotificationStatus } from '#/shell/hooks/useNotificationStatus.ts';

export type ReminderKey = 'homework' | 'exam' | 'lessonStart' | 'studyDeadline' | 'friends';

/** Takes a function, because the settings may change while the device asks for permission. */
export type SetNotifications = (
  edit: (current: NotificationSettings) => NotificationSettings,
) => void;

export type NotifyState = ReturnType<typeof useNotifyStep>;

/** `offered` are the reminders that the screen shows. */
export function useNotifyStep(
  offered: ReminderKey[],
  notifications: NotificationSettings,
  setNotifications: SetNotifications,
) {
  const [status, setStatus] = useNotificationStatus();
  const [hasRefused, setHasRefused] = useState(false);
  const lacksAccount = useAppStore((state) => !isNativeApp() && !state.authUser);
  const isActive = notifications.enabled && status === 'granted';

  const { run, busy, error } = useAction(async (key: ReminderKey, isOn: boolean) => {
    if (isOn && status !== 'granted') {
      const permission = await requestNotificationPermission();
      if (!permission.ok && permission.denied) {
        setHasRefused(true);
        return setStatus('denied');
      }
      if (!permission.ok) throw new Error(permission.message);
      setStatus('granted');
    }
    setNotifications((current) => {
      // Most reminders default to on: with the first one, the others would come unasked.
      const unchosen = current.enabled ? [] : offered;
      const chosen = unchosen.reduce((all, other) => withReminder(all, other, false), current);
      return withReminder(chosen, key, isOn);
    });
  });

  return {
    status,
    /** Refused on this screen, not before. */
    hasRefused,
    lacksAccount,
    isActive,
    error,
    isLocked: busy || lacksAccount || status === 'denied' || status === 'unsupported',
    isOn: (key: ReminderKey) => isActive && isWanted(notifications, key),
    switchTo: run,
  };
}

function isWanted(notifications: NotificationSettings, key: ReminderKey): boolean {
  if (key === 'friends') return Object.values(notifications.friends).includes(true);
  return notifications[key].enabled;
}

/** Switching on a reminder enables notifications. */
function withReminder(
  current: NotificationSettings,
  key: ReminderKey,
  isOn: boolean,
): NotificationSettings {
  const group =
    key === 'friends'
      ? { requests: isOn, accepted: isOn, sharedHomework: isOn }
      : { ...current[key], enabled: isOn };
  return { ...current, enabled: current.enabled || isOn, [key]: group };
}
