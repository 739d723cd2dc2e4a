import { useEffect, useState } from 'react';
import { startOfToday } from '#/data/base/dates.ts';

const CHECK_INTERVAL_MS = 30_000;

/** Local midnight of today. Unlike `useNow`, it lets the screen rest until the day changes. */
export function useToday(): number {
  const [today, setToday] = useState(startOfToday);
  useEffect(() => {
    const check = () => setToday(startOfToday());
    // A page that comes into sight again still has the day on which it left.
    check();
    const timer = setInterval(check, CHECK_INTERVAL_MS);
    // Timers stand still while a phone sleeps.
    document.addEventListener('visibilitychange', check);
    return () => {
      clearInterval(timer);
      document.removeEventListener('visibilitychange', check);
    };
  }, []);
  return today;
}
