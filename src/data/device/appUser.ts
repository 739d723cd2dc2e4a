import { readStored, removeStored, writeStored } from './deviceStorage.ts';

const APP_USER_KEY = 'merkheft:is_app_user';

/** Whether the device had a pupil's planner at the last start; known before any data is read. */
export function isAppUser(): boolean {
  return readStored(APP_USER_KEY) === '1';
}

export function markAppUser(isOnboarded: boolean): void {
  if (isOnboarded) writeStored(APP_USER_KEY, '1');
  else removeStored(APP_USER_KEY);
}
