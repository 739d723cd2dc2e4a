import type { Owner } from '../../services/otherPlannerService.ts';
import type { Holding } from '../../services/plannerContentsService.ts';

/** The planners of a device and of the account that signs in there. */
interface Meeting {
  device: Holding;
  account: Holding;
  owner: Owner;
  /** The account's own planner waits on this device until another pupil's is removed. */
  isWaiting: boolean;
  /** Device and account contain the same planner, so a normal sync is enough. */
  isSame: boolean;
}

/** Whether both planners are merged or which one is kept, or else what the pupil is asked. */
type Admission = 'merge' | 'device' | 'account' | 'ask-which' | 'ask-whose' | 'ask-to-remove';

/** What happens when an account signs in on a device; the README of this folder has the table. */
export function admissionOf({ device, account, owner, isWaiting, isSame }: Meeting): Admission {
  if (isSame || device === 'nothing') return 'merge';
  if (isWaiting) return 'ask-to-remove';
  // The pupil may have registered again with a new address, and begun another planner there.
  if (owner === 'deleted-account') return 'ask-whose';
  if (owner === 'other') return account === 'entries' ? 'ask-to-remove' : 'ask-whose';
  if (account === 'nothing') return 'merge';
  if (device === 'setup') return 'account';
  return account === 'setup' ? 'device' : 'ask-which';
}
