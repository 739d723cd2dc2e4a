import { openBackend } from '#/data/backend.ts';
import { db } from '#/data/database.ts';
import { newId } from '#/data/newId.ts';
import type { SyncedRecord } from '#/data/records.ts';
import { RECORD_TABLES } from '#/data/recordTables.ts';
import { buildCloudRow } from '#/data/sync/cloudRows.ts';
import { isRefusedForGood, ROWS_PER_REQUEST } from '#/data/sync/push.ts';
import { inBatches } from '#/data/sync/tombstones.ts';
import { BACKUP_TABLES } from './backupFile.ts';
import { withChangedLinks } from './otherIds.ts';

/** No part of a backup, but their records name those of one. */
const LINKING_TABLES = ['lessonChanges', 'focusSessions', 'decks', 'photos'];

/**
 * Whether imported records bear ids that another account holds, as those of a friend's file do.
 * The backend tells so only by refusing them.
 */
export async function hasForeignIds(userId: string): Promise<boolean> {
  const backend = await openBackend();
  for (const name of BACKUP_TABLES) {
    const { cloud } = RECORD_TABLES[name];
    if (!backend || !cloud) continue;
    const records: SyncedRecord[] = await db.table(name).toArray();
    const rows = records.map((record) => buildCloudRow(cloud, record.id, userId, record));
    for (const batch of inBatches(rows, ROWS_PER_REQUEST)) {
      const { error } = await backend.from(cloud).upsert(batch);
      if (error) return isRefusedForGood(error);
    }
  }
  return false;
}

/** Gives the imported records ids that nobody has; the caller reloads the store. */
export async function renewImportedIds(): Promise<void> {
  await db.transaction('rw', [...BACKUP_TABLES, ...LINKING_TABLES], async () => {
    const tables = BACKUP_TABLES.map((name) => db.table<SyncedRecord, string>(name));
    const oldIds = await Promise.all(tables.map((table) => table.toCollection().primaryKeys()));
    const ids = new Map(oldIds.flat().map((id) => [id, newId()]));

    for (const table of tables) {
      const records = await table.toArray();
      await table.clear();
      await table.bulkAdd(
        records.map((record) => ({
          ...withChangedLinks(record, ids),
          id: ids.get(record.id) ?? record.id,
        })),
      );
    }
    for (const name of LINKING_TABLES) {
      await db.table(name).bulkPut(withChangedLinks(await db.table(name).toArray(), ids));
    }
  });
}
