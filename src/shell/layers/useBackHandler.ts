import { useEffect } from 'react';
import { type BackHandler, registerBackHandler } from './backHandler.ts';

/** A changed handler becomes the newest of its priority. */
export function useBackHandler(handler: BackHandler, enabled = true, priority = 0): void {
  useEffect(() => {
    if (enabled) return registerBackHandler(handler, priority);
  }, [handler, enabled, priority]);
}
