import type { SyncedRecord } from './records.ts';

/**
 * For a record that the app has corrected on its own. An existing `updatedAt` grows by 1 ms: enough
 * for the record to replace its uncorrected copies, but not a later change on another device.
 */
export function afterRepair<T extends SyncedRecord>(record: T): T {
  return record.updatedAt ? { ...record, updatedAt: record.updatedAt + 1 } : record;
}
