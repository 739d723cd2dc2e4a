import { useEffect } from 'react';
import { type BackHandler, registerBackHandler } from './backHandler.ts';

/** The handler with the highest priority gets a back press first, among equals the newest. */
export function useBackHandler(handler: BackHandler, enabled = true, priority = 0): void {
  useEffect(() => {
    if (enabled) return registerBackHandler(handler, priority);
  }, [handler, enabled, priority]);
}
