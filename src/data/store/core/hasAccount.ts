import { plannerOwner } from '../../device/plannerOwner.ts';
import type { AppData } from './types.ts';

/**
 * Whether changes are queued for an account. While the pupil is signed out, and until the stored
 * login is restored, they wait for the account whose planner this device holds.
 */
export function hasAccount({ authUser }: AppData): boolean {
  return authUser !== null || plannerOwner() !== null;
}
