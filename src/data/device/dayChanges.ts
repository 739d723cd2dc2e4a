import { startOfToday } from '../base/dates.ts';

const CHECK_INTERVAL_MS = 30_000;

/**
 * Calls `onNewDay` when a new day has begun, even if the device was asleep at midnight: phones keep
 * the app open for weeks. Returns a function that stops the calls.
 */
export function followDays(onNewDay: () => void): () => void {
  let today = startOfToday();
  return followClock(() => {
    if (startOfToday() === today) return;
    today = startOfToday();
    onNewDay();
  });
}

/** Calls `onTick` twice a minute, and when the device wakes. Returns a function that stops the calls. */
export function followClock(onTick: () => void): () => void {
  const timer = setInterval(onTick, CHECK_INTERVAL_MS);
  // Timers are paused while a phone sleeps.
  document.addEventListener('visibilitychange', onTick);
  return () => {
    clearInterval(timer);
    document.removeEventListener('visibilitychange', onTick);
  };
}
