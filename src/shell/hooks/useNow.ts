import { useEffect, useState } from 'react';
import { now } from '#/data/base/clock.ts';

/** The current time, read again at every interval. */
export function useNow(intervalMs = 30_000): Date {
  const [date, setDate] = useState(() => new Date(now()));
  useEffect(() => {
    // While React's `Activity` hides a page, its effects are off, and `date` gets old.
    setDate((date) => (now() - date.getTime() < 1000 ? date : new Date(now())));
    const tick = () => setDate(new Date(now()));
    const timer = setInterval(tick, intervalMs);
    // Timers do not run while a phone sleeps.
    document.addEventListener('visibilitychange', tick);
    return () => {
      clearInterval(timer);
      document.removeEventListener('visibilitychange', tick);
    };
  }, [intervalMs]);
  return date;
}
