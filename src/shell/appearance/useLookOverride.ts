/*
 * Gives a component the current look override and renders it again when that changes.
 */
import { useSyncExternalStore } from 'react';
import { getLookOverride, subscribeToLookOverride } from './lookOverride.ts';
import type { ProfileLook } from './profileLook.ts';

export function useLookOverride(): ProfileLook | null {
  return useSyncExternalStore(subscribeToLookOverride, getLookOverride);
}
