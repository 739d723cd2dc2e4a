import { db } from '../clients/database.ts';
import type { SyncQueueEntry } from '../model/records.ts';
import type { RecordTableName } from '../model/recordTables.ts';
import { localTableFor } from './cloudRows.ts';
import { dropSettled } from './syncQueue.ts';

const refused = new Map<string, SyncQueueEntry>();

/** Refused records wait for the next full sync, which uploads all that the account lacks. */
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

export async function holdsRefusedRecords(): Promise<boolean> {
  for (const [table, entries] of Map.groupBy(refused.values(), ({ table }) => table)) {
    const ids = entries.map(({ rowId }) => rowId);
    const records = await db.table(localTableFor(table) as RecordTableName).bulkGet(ids);
    if (records.some(Boolean)) return true;
  }
  return false;
}
