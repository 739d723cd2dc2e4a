import { useEffect } from 'react';
import { type BackHandler, registerBackHandler } from './backHandler.ts';

/** Of equal priority, the newest handler is called first; a changed handler counts as new. */
export function useBackHandler(handler: BackHandler, enabled = true, priority = 0): void {
  useEffect(() => {
    if (enabled) return registerBackHandler(handler, priority);
  }, [handler, enabled, priority]);
}
