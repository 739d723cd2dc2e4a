import { readStored } from '../../device/deviceStorage.ts';
import type { AppData } from './types.ts';

export const LAST_USER_KEY = 'pultino_last_uid';

/**
 * Whether an account has to learn of deletions. At the start, and for long without a network, the
 * stored login is not restored yet: the first pull finds what was written then, but no deletion.
 */
export function hasAccount({ authUser, loginKnown }: AppData): boolean {
  return authUser !== null || (!loginKnown && readStored(LAST_USER_KEY) !== null);
}
