import { useEffect, useState } from 'react';
import { takeAnswer } from '#/data/base/takeAnswer.ts';
import { refreshParentConsent } from '#/data/services/parentConsentService.ts';
import { getOrCreateMyProfile } from '#/data/services/profileService.ts';
import { useAppStore } from '#/data/store/store.ts';

/** What a setup knows about the pupil before it stores its answers. */
export interface Person {
  name: string;
  /** YYYY-MM-DD, or empty. */
  birthDate: string;
}

/** Introduces the pupil when the screen opens; true once that is over. */
export function useIntroduction({ name, birthDate }: Person): boolean {
  const [isOver, setIsOver] = useState(false);
  useEffect(
    () => takeAnswer(introducePupil({ name, birthDate }), () => setIsOver(true)),
    [name, birthDate],
  );
  return isOver;
}

/**
 * Stores name and birth date before the end of a setup, because the parents are asked by name, and
 * the backend hides pupils whose age it does not know.
 */
export async function introducePupil({ name, birthDate }: Person): Promise<void> {
  try {
    await useAppStore.getState().setSettings({ birthDate });
    await Promise.all([refreshParentConsent(), getOrCreateMyProfile(name.trim())]);
  } catch (error) {
    console.warn('introducePupil error:', error);
  }
}
