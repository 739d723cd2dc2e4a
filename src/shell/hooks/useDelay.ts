import { useEffect, useEffectEvent } from 'react';

/** Calls `action` once after the delay, unless `cause` is false. A new cause restarts the delay. */
export function useDelay(cause: string | number | boolean, delayMs: number, action: () => void) {
  const onTime = useEffectEvent(action);
  useEffect(() => {
    if (cause === false) return;
    const timer = setTimeout(() => onTime(), delayMs);
    return () => clearTimeout(timer);
  }, [cause, delayMs]);
}
