import { useEffect } from 'react';
import { finishBirthDateChange, learnUnknownAge } from '#/data/services/parentConsentService.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useParentConsent } from './useParentConsent.ts';

/**
 * After the first sync, stores the birth date that the parents have confirmed, and asks the backend
 * whether the pupil needs the parents' consent, if that is still unknown.
 */
export function useApplyConfirmedBirthDate(): void {
  // Only after the first sync does the device have the account's latest settings, and the backend the
  // pupil's age.
  const userId = useAppStore(({ authUser, settings, lastSyncedAt }) =>
    settings?.onboarded && lastSyncedAt !== null ? authUser?.id : undefined,
  );
  const setSettings = useAppStore((state) => state.setSettings);
  const change = useParentConsent(userId)?.birthDateChange;
  const confirmed = change?.status === 'confirmed' ? change.newBirthDate : null;

  useEffect(() => {
    if (userId) void learnUnknownAge(userId);
  }, [userId]);

  useEffect(() => {
    // Finished only once the new date is stored. Until then, the device still sends the old date with
    // its settings, and the backend ignores it only as long as the change is unfinished.
    if (confirmed) void setSettings({ birthDate: confirmed }).then(finishBirthDateChange);
  }, [confirmed, setSettings]);
}
