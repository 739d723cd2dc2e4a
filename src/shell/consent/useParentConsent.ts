import { useEffect, useSyncExternalStore } from 'react';
import {
  listenForParentConsent,
  parentConsentOf,
  refreshParentConsent,
} from '#/data/services/parentConsentService.ts';
import type { ParentConsentState } from '#/data/social/parentConsent.ts';

/** What the backend says about the parents' consent; null before it was asked, and signed out. */
export function useParentConsent(userId: string | undefined): ParentConsentState | null {
  useEffect(() => {
    if (!userId) return;
    if (!parentConsentOf(userId)) void refreshParentConsent();

    // The parents answer in their mail program, perhaps on this device.
    const refreshWhenVisible = () => {
      if (document.visibilityState === 'visible') void refreshParentConsent();
    };
    document.addEventListener('visibilitychange', refreshWhenVisible);
    return () => document.removeEventListener('visibilitychange', refreshWhenVisible);
  }, [userId]);

  return useSyncExternalStore(listenForParentConsent, () => parentConsentOf(userId));
}
