import { plannerOwner } from '../../device/plannerOwner.ts';
import { getState } from './state.ts';

/**
 * Whether changes are queued for an account. While the pupil is signed out, and until the stored
 * login is restored, they wait for the account whose planner this device holds.
 */
export function hasAccount(): boolean {
  return getState().authUser !== null || plannerOwner() !== null;
}
