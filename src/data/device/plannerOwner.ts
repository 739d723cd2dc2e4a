import { readStored, removeStored, writeStored } from './deviceStorage.ts';

const OWNER_KEY = 'pultino:planner_owner';
const UNSENT_KEY = 'pultino:planner_unsent';

/** The account whose planner this device holds, also after signing out; null if it never had one. */
export function plannerOwner(): string | null {
  return readStored(OWNER_KEY);
}

export function claimPlanner(userId: string): void {
  if (plannerOwner() === userId) return;
  writeStored(OWNER_KEY, userId);
  noteUnsentRecords(true);
}

export function forgetPlannerOwner(): void {
  removeStored(OWNER_KEY);
  removeStored(UNSENT_KEY);
}

/** Whether the device holds records that are neither in the owner's account nor in the queue. */
export function hasUnsentRecords(): boolean {
  return readStored(UNSENT_KEY) !== null;
}

export function noteUnsentRecords(hasUnsent: boolean): void {
  if (hasUnsent && plannerOwner()) writeStored(UNSENT_KEY, '1');
  else removeStored(UNSENT_KEY);
}
