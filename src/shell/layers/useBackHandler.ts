import { useEffect } from 'react';
import { type BackHandler, registerBackHandler } from './backHandler.ts';

/** Handlers run by priority, among equals the newest first. A changed handler counts as new. */
export function useBackHandler(handler: BackHandler, enabled = true, priority = 0): void {
  useEffect(() => {
    if (enabled) return registerBackHandler(handler, priority);
  }, [handler, enabled, priority]);
}
