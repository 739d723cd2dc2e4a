import { useCallback, useEffect, useState } from 'react';
import { learnUnknownAge } from '#/data/services/parentConsentService.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useOnReturn } from '../hooks/useOnReturn.ts';
import { useParentConsent } from './useParentConsent.ts';

/** Whether to ask the pupil for the age, because the backend lacks it even after a sync. */
export function useIsAgeUnknown(): boolean {
  // Before the first sync, a new account would be asked for a birth date that is still being sent.
  const userId = useAppStore(({ authUser, lastSyncedAt }) =>
    lastSyncedAt === null ? undefined : authUser?.id,
  );
  const [askedFor, setAskedFor] = useState<string>();
  const learn = useCallback(async () => {
    if (userId && (await learnUnknownAge(userId))) setAskedFor(userId);
  }, [userId]);
  useEffect(() => void learn(), [learn]);
  // The first request may have failed.
  useOnReturn(learn);

  const consent = useParentConsent(userId);
  return askedFor === userId && consent?.needsParentConsent === null;
}
