import { useEffect, useState } from 'react';
import { now } from '#/data/clock.ts';

/** The current time, read again at every interval. */
export function useNow(intervalMs = 30_000): Date {
  const [date, setDate] = useState(() => new Date(now()));
  useEffect(() => {
    const timer = setInterval(() => setDate(new Date(now())), intervalMs);
    return () => clearInterval(timer);
  }, [intervalMs]);
  return date;
}
