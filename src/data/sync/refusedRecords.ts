import { db } from '../clients/database.ts';
import type { SyncQueueEntry } from '../model/records.ts';
import type { RecordTableName } from '../model/recordTables.ts';
import { localTableFor } from './cloudRows.ts';
import { dropSettled } from './syncQueue.ts';

/** The writes that the backend has refused, by their key in the queue, until `forgetRefusals`. */
const refused = new Map<string, SyncQueueEntry>();

/** Unqueues refused writes. A full pull sends the records again, as only the device has them. */
export async function dropRefused(entries: SyncQueueEntry[]): Promise<void> {
  for (const entry of entries) refused.set(entry.key, entry);
  await dropSettled(entries);
}

export function noteTaken(entries: SyncQueueEntry[]): void {
  for (const { key } of entries) refused.delete(key);
}

export function forgetRefusals(): void {
  refused.clear();
}

/** Whether the account refuses records of this device because another account has their ids. */
export async function holdsRefusedRecords(): Promise<boolean> {
  for (const [table, entries] of Map.groupBy(refused.values(), ({ table }) => table)) {
    const ids = entries.map(({ rowId }) => rowId);
    const records = await db.table(localTableFor(table) as RecordTableName).bulkGet(ids);
    if (records.some(Boolean)) return true;
  }
  return false;
}
