import { readStored, removeStored, writeStored } from './deviceStorage.ts';

const RESTART_KEY = 'pultino:onboarding_restarted';

/**
 * Whether a pupil who has finished the onboarding is repeating it. Settings downloaded from the
 * account still say that the onboarding is finished, but must not end the repetition.
 */
export function isOnboardingRestarted(): boolean {
  return readStored(RESTART_KEY) !== null;
}

export function noteOnboardingRestart(isRestarted: boolean): void {
  if (isRestarted) writeStored(RESTART_KEY, '1');
  else removeStored(RESTART_KEY);
}
