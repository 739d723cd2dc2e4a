import type { SyncedRecord } from './records.ts';

/**
 * For a record that the app has corrected on its own. An existing `updatedAt` grows by only 1 ms, so
 * that the record never replaces a change that the pupil made on another device.
 */
export function afterRepair<T extends SyncedRecord>(record: T): T {
  return record.updatedAt ? { ...record, updatedAt: record.updatedAt + 1 } : record;
}
