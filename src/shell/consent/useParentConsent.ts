import { useCallback, useEffect, useSyncExternalStore } from 'react';
import {
  listenForParentConsent,
  parentConsentOf,
  refreshParentConsent,
} from '#/data/services/parentConsentService.ts';
import type { ParentConsentState } from '#/data/social/parentConsent.ts';
import { useOnReturn } from '../hooks/useOnReturn.ts';

/** The parents' consent as the backend knows it; null until it is loaded, and when signed out. */
export function useParentConsent(userId: string | undefined): ParentConsentState | null {
  useEffect(() => {
    if (userId && !parentConsentOf(userId)) void refreshParentConsent();
  }, [userId]);
  // The parents answer in their mail program, perhaps on this device.
  useOnReturn(useCallback(() => userId && refreshParentConsent(), [userId]));

  return useSyncExternalStore(listenForParentConsent, () => parentConsentOf(userId));
}
