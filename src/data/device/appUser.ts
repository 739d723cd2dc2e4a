import { readStored, removeStored, writeStored } from './deviceStorage.ts';

const APP_USER_KEY = 'merkheft:is_app_user';

/** Whether the planner on this device is set up, as last stored. Does not need the database. */
export function isAppUser(): boolean {
  return readStored(APP_USER_KEY) === '1';
}

export function markAppUser(isOnboarded: boolean): void {
  if (isOnboarded) writeStored(APP_USER_KEY, '1');
  else removeStored(APP_USER_KEY);
}
