import { mayHaveSession } from '#/data/clients/backend.ts';
import { fetchFeatureFlags } from '#/data/services/featureFlagService.ts';
import { parentConsentOf } from '#/data/services/parentConsentService.ts';
import { isBlockedByParentConsent } from '#/data/social/parentConsent.ts';
import type { AppData } from '#/data/store/core/types.ts';
import { AI_MIN_AGE, isAiAgeReached, isTooYoungForAi } from '#/shell/consent/ageRules.ts';

/** Why the chat may not ask the AI. */
export const REFUSALS = {
  off: 'Dafür brauche ich die KI, und die ist gerade ausgeschaltet.',
  signedOut: 'Dafür brauche ich die KI, und für die musst du angemeldet sein.',
  refused: 'Dafür brauche ich die KI, und die darf ich erst mit deiner Zustimmung nutzen.',
  tooYoung: `Dafür brauche ich die KI, und die ist erst ab ${AI_MIN_AGE} Jahren erlaubt.`,
  parents: 'Dafür brauche ich die KI, und der müssen deine Eltern erst noch zustimmen.',
};

export type AiAccess = 'allowed' | keyof typeof REFUSALS;

type Pupil = Pick<AppData, 'settings' | 'authUser'>;

/**
 * Whether the chat may ask the AI, or why not. With `mayAsk`, dialogs first ask the pupil for a
 * missing birth date or consent.
 */
export async function askForAiAccess(
  readPupil: () => Pupil,
  checkConsent: () => Promise<boolean>,
  mayAsk = true,
): Promise<AiAccess> {
  const { settings, authUser } = readPupil();
  if (settings?.aiEnabled === false) return 'off';
  if (!authUser && !mayHaveSession()) {
    return isTooYoungForAi(settings?.birthDate ?? '') ? 'tooYoung' : 'signedOut';
  }
  if (!(await fetchFeatureFlags()).ki) return 'off';
  if (mayAsk)
    return (await checkConsent()) ? 'allowed' : (missingConsent(readPupil()) ?? 'refused');
  return missingConsent(readPupil()) ?? 'allowed';
}

function missingConsent({ settings, authUser }: Pupil): AiAccess | null {
  const { birthDate, aiConsentAccepted } = settings ?? {};
  if (birthDate && !isAiAgeReached(birthDate)) return 'tooYoung';
  if (!birthDate || !aiConsentAccepted) return 'refused';
  return isBlockedByParentConsent(parentConsentOf(authUser?.id)) ? 'parents' : null;
}
