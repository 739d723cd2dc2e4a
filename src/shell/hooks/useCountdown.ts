import { useEffect, useState } from 'react';

/** The seconds that are left. While `isRunning` is false, the countdown is reset to `seconds`. */
export function useCountdown(seconds: number, isRunning = true): number {
  const [left, setLeft] = useState(seconds);
  useEffect(() => {
    if (!isRunning) return setLeft(seconds);
    if (left === 0) return;
    const timer = setTimeout(() => setLeft(left - 1), 1000);
    return () => clearTimeout(timer);
  }, [seconds, isRunning, left]);
  return left;
}
