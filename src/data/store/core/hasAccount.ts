import { plannerOwner } from '../../device/plannerOwner.ts';
import { getState } from './state.ts';

/**
 * Whether changes are queued for an account. While the pupil is signed out, and until the stored
 * login is restored, they wait for the account that owns the planner on this device.
 */
export function hasAccount(): boolean {
  return getState().authUser !== null || plannerOwner() !== null;
}
