import type { Holding } from '../../services/plannerContentsService.ts';

/** The planners of a device and of the account that signs in there. */
interface Meeting {
  device: Holding;
  account: Holding;
  /** The device's planner belongs to another account. */
  isOthers: boolean;
  /** Device and account contain the same planner, so a normal sync is enough. */
  isSame: boolean;
}

/** Whether both planners are merged or which one is kept, or else what the pupil is asked. */
type Admission = 'merge' | 'device' | 'account' | 'ask-which' | 'ask-whose' | 'ask-to-remove';

/** What happens when an account signs in on a device; the README of this folder has the table. */
export function admissionOf({ device, account, isOthers, isSame }: Meeting): Admission {
  if (isSame || device === 'nothing') return 'merge';
  if (isOthers) return account === 'entries' ? 'ask-to-remove' : 'ask-whose';
  if (account === 'nothing') return 'merge';
  if (device === 'setup') return 'account';
  return account === 'setup' ? 'device' : 'ask-which';
}
