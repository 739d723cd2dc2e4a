import type { SyncedRecord } from './records.ts';

/** Stamps a repaired record just later than before, so that any change by the pupil is newer. */
export function afterRepair<T extends SyncedRecord>(record: T): T {
  return record.updatedAt ? { ...record, updatedAt: record.updatedAt + 1 } : record;
}
