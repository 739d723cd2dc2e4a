import { useEffect, useState } from 'react';
import { learnUnknownAge } from '#/data/services/parentConsentService.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useParentConsent } from './useParentConsent.ts';

/** Whether the backend lacks the signed-in pupil's age although it has the settings. */
export function useIsAgeUnknown(): boolean {
  // Before the first sync, a new account would be asked for a date that is still being sent.
  const userId = useAppStore(({ authUser, lastSyncedAt }) =>
    lastSyncedAt === null ? undefined : authUser?.id,
  );
  const [askedFor, setAskedFor] = useState<string>();
  useEffect(() => {
    if (!userId) return;
    void learnUnknownAge(userId).then((hasResponse) =>
      setAskedFor(hasResponse ? userId : undefined),
    );
  }, [userId]);

  const consent = useParentConsent(userId);
  return askedFor === userId && consent?.needsParentConsent === null;
}
