import { useState } from 'react';
import { isNativeApp } from '#/data/device/platform.ts';
import { DEFAULT_NOTIFICATION_SETTINGS } from '#/data/model/settings.ts';
import { switchLocalReminders } from '#/data/services/localNotificationService.ts';
import { requestNotificationPermission } from '#/data/services/notificationPermissionService.ts';
import { showLocalTestNotification, unsubscribePush } from '#/data/services/pushService.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useAction } from '#/shell/hooks/useAction.ts';
import { useNotificationStatus } from '#/shell/hooks/useNotificationStatus.ts';
import { rescheduleReminders, sendTestReminder } from './reminderService.ts';

interface Outcome {
  kind: 'success' | 'error';
  text: string;
}

export type DeviceSwitch = ReturnType<typeof useDeviceSwitch>;

/** Whether this device gets notifications, and the actions that change or test it. */
export function useDeviceSwitch() {
  const [status, setStatus] = useNotificationStatus();
  const isEnabled = useAppStore((state) => state.settings?.notifications.enabled ?? false);
  const [outcome, setOutcome] = useState<Outcome | null>(null);
  const { run, busy, error } = useAction(async (action: () => Promise<Outcome>) => {
    setOutcome(null);
    setOutcome(await action());
  });

  async function switchOn(): Promise<Outcome> {
    const permission = await requestNotificationPermission();
    if (!permission.ok) {
      setStatus(permission.denied ? 'denied' : 'idle');
      return failure(permission.message);
    }
    setStatus('granted');
    await enableNotifications();
    return success(
      'Erinnerungen aktiviert! Du bekommst sie ab jetzt direkt auf diesem Gerät, geplant vom Gerät selbst.',
      'Push aktiviert! Du bekommst ab jetzt Benachrichtigungen auf diesem Gerät.',
    );
  }

  async function switchOff(): Promise<Outcome> {
    // The setting `enabled` stays on, because it applies to the other devices, too.
    if (isNativeApp()) {
      switchLocalReminders(false);
      await rescheduleReminders(useAppStore.getState);
    } else await unsubscribePush();
    setStatus('idle');
    return success(
      'Erinnerungen deaktiviert auf diesem Gerät.',
      'Push deaktiviert auf diesem Gerät.',
    );
  }

  return {
    status,
    isOn: isEnabled && status === 'granted',
    busy,
    outcome: error ? failure(error) : outcome,
    switchOn: () => run(switchOn),
    switchOff: () => run(switchOff),
    sendTest: () => run(sendTest),
  };
}

async function enableNotifications(): Promise<void> {
  const { settings, setSettings } = useAppStore.getState();
  const notifications = settings?.notifications ?? DEFAULT_NOTIFICATION_SETTINGS;
  await setSettings({ notifications: { ...notifications, enabled: true } });
  await rescheduleReminders(useAppStore.getState);
}

async function sendTest(): Promise<Outcome> {
  await (isNativeApp() ? sendTestReminder() : showLocalTestNotification());
  return success(
    'Test-Erinnerung geplant – kommt in 3 Sekunden.',
    'Test geschickt – schau in deine Mitteilungen.',
  );
}

function failure(text: string): Outcome {
  return { kind: 'error', text };
}

function success(nativeText: string, browserText: string): Outcome {
  return { kind: 'success', text: isNativeApp() ? nativeText : browserText };
}
