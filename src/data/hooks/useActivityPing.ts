import { useEffect } from 'react';
import { touchActivity } from '../services/activityService.ts';
import { useAppStore } from '../store/store.ts';

const PING_MS = 300_000;

/**
 * Tells the backend every few minutes that the signed-in pupil is looking at the app. There is no
 * ping at the start of the app, because `recordUserLogin` already reports the start.
 */
export function useActivityPing(): void {
  const userId = useAppStore((state) => state.authUser?.id);

  useEffect(() => {
    if (!userId) return;
    const ping = () => {
      if (document.visibilityState === 'visible') void touchActivity();
    };
    const timer = setInterval(ping, PING_MS);
    return () => clearInterval(timer);
  }, [userId]);
}
