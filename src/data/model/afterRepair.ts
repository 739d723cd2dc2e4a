import type { SyncedRecord } from './records.ts';

/** Makes a repaired record only 1 ms newer, so that it never replaces a change by the pupil. */
export function afterRepair<T extends SyncedRecord>(record: T): T {
  return record.updatedAt ? { ...record, updatedAt: record.updatedAt + 1 } : record;
}
