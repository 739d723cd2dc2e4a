import { useEffect } from 'react';
import { useAppStore } from '#/data/store/store.ts';
import { finishBirthDateChange } from './parentConsentService.ts';
import { useParentConsent } from './useParentConsent.ts';

/** Takes over the birth date that the parents have confirmed. */
export function useConfirmedBirthDate(): void {
  const userId = useAppStore((state) => state.authUser?.id);
  const isOnboarded = useAppStore((state) => state.settings?.onboarded ?? false);
  const setSettings = useAppStore((state) => state.setSettings);
  const change = useParentConsent(isOnboarded ? userId : undefined)?.birthDateChange;

  useEffect(() => {
    if (change?.status !== 'confirmed') return;
    // The settings come first: as long as they hold the old date, the backend needs the change.
    void setSettings({ birthDate: change.newBirthDate }).then(finishBirthDateChange);
  }, [change, setSettings]);
}
