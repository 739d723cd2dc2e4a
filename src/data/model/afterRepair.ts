import type { SyncedRecord } from './records.ts';

/** Just newer than the copy it repairs, so that every change by the pupil stays newer still. */
export function afterRepair<T extends SyncedRecord>(record: T): T {
  return record.updatedAt ? { ...record, updatedAt: record.updatedAt + 1 } : record;
}
