import { readStored, removeStored, writeStored } from './deviceStorage.ts';

const RESTART_KEY = 'pultino:onboarding_restarted';

/**
 * Whether a pupil who has finished the onboarding is repeating it. Settings downloaded from the
 * account, which say that it was finished, must not end it.
 */
export function isOnboardingRestarted(): boolean {
  return readStored(RESTART_KEY) !== null;
}

export function noteOnboardingRestart(isRestarted: boolean): void {
  if (isRestarted) writeStored(RESTART_KEY, '1');
  else removeStored(RESTART_KEY);
}
