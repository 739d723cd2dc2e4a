import { useEffect } from 'react';
import { finishBirthDateChange, learnUnknownAge } from '#/data/services/parentConsentService.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useParentConsent } from './useParentConsent.ts';

/**
 * After the first sync, stores the birth date that the parents have confirmed, and asks the backend
 * whether the pupil needs the parents' consent, if that is still unknown.
 */
export function useApplyConfirmedBirthDate(): void {
  // The first sync brings the account's latest settings to the device, and the pupil's age to the
  // backend.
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
    // Until `finishBirthDateChange`, the backend ignores the old date, which the device may still
    // send. So the new date is stored first.
    if (confirmed) void setSettings({ birthDate: confirmed }).then(finishBirthDateChange);
  }, [confirmed, setSettings]);
}
