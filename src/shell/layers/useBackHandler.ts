import { useEffect } from 'react';
import { type BackHandler, registerBackHandler } from './backHandler.ts';

/** A back press goes to the highest priority first, among equals to the handler set last. */
export function useBackHandler(handler: BackHandler, enabled = true, priority = 0): void {
  useEffect(() => {
    if (enabled) return registerBackHandler(handler, priority);
  }, [handler, enabled, priority]);
}
