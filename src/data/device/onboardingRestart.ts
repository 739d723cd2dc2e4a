import { readStored, removeStored, writeStored } from './deviceStorage.ts';

const RESTART_KEY = 'pultino:onboarding_restarted';

/**
 * Whether the pupil, already set up, goes through the onboarding again. Until it is finished,
 * settings from the account must not end it.
 */
export function isOnboardingRestarted(): boolean {
  return readStored(RESTART_KEY) !== null;
}

export function noteOnboardingRestart(isRestarted: boolean): void {
  if (isRestarted) writeStored(RESTART_KEY, '1');
  else removeStored(RESTART_KEY);
}
