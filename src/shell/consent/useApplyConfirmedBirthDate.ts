import { useEffect } from 'react';
import { finishBirthDateChange, learnUnknownAge } from '#/data/services/parentConsentService.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useParentConsent } from './useParentConsent.ts';

/**
 * Stores the birth date that the parents have confirmed. After the first sync, also asks the backend
 * whether the pupil needs the parents' consent, if that is still unknown.
 */
export function useApplyConfirmedBirthDate(): void {
  // Not before the first sync: stale settings would be sent as the newest.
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
    // Finished only once the new date is stored: until then, the settings go on sending the old date,
    // and the backend must ignore it.
    if (confirmed) void setSettings({ birthDate: confirmed }).then(finishBirthDateChange);
  }, [confirmed, setSettings]);
}
