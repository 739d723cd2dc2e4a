import { useCallback, useEffect, useState } from 'react';

/** For a confirmation such as "Kopiert" that disappears by itself. `show` is a stable function. */
export function useFlash(durationMs: number): [isShown: boolean, show: () => void] {
  const [count, setCount] = useState(0);
  useEffect(() => {
    if (count === 0) return;
    const timer = setTimeout(() => setCount(0), durationMs);
    return () => clearTimeout(timer);
  }, [count, durationMs]);
  const show = useCallback(() => setCount((last) => last + 1), []);
  return [count > 0, show];
}
