import type { ActionPerformed } from '@capacitor/local-notifications';
import { useEffect, useEffectEvent } from 'react';
import { useNavigate } from 'react-router';
import { listenNative } from '#/data/device/platform.ts';
import { ensureNotificationChannel } from '#/data/services/localNotificationService.ts';

/** The event's `detail` is the path to open. */
const NAVIGATE_EVENT = 'merkheft:navigate';

/** Opens the path of a notification that was tapped in the native app. */
export function useNotificationTaps(): void {
  const navigate = useNavigate();
  const openPath = useEffectEvent((event: Event) => {
    const path: unknown = (event as CustomEvent).detail;
    if (typeof path === 'string' && path.startsWith('/')) void navigate(path);
  });

  useEffect(() => {
    addEventListener(NAVIGATE_EVENT, openPath);
    const stopListening = initLocalNotifications();
    return () => {
      stopListening();
      removeEventListener(NAVIGATE_EVENT, openPath);
    };
  }, []);
}

/** The plugin keeps the tap that launched the app until this listener is added. */
function initLocalNotifications(): () => void {
  void ensureNotificationChannel();
  return listenNative<ActionPerformed>(
    'LocalNotifications',
    'localNotificationActionPerformed',
    ({ notification }) => {
      const url = notification.extra?.url;
      if (url) dispatchEvent(new CustomEvent(NAVIGATE_EVENT, { detail: url }));
    },
  );
}
