import { openBackend } from '#/data/backend.ts';
import { db } from '#/data/database.ts';
import { newId } from '#/data/newId.ts';
import type { SyncedRecord } from '#/data/records.ts';
import { RECORD_TABLES } from '#/data/recordTables.ts';
import { buildCloudRow } from '#/data/sync/cloudRows.ts';
import { isRefusedForGood, ROWS_PER_REQUEST } from '#/data/sync/push.ts';
import { queueDeletions } from '#/data/sync/syncQueue.ts';
import { inBatches } from '#/data/sync/tombstones.ts';
import { BACKUP_TABLES } from './backupFile.ts';
import { type IdChanges, withChangedLinks } from './otherIds.ts';

/** No part of a backup, but their records name those of one. */
const LINKING_TABLES = ['lessonChanges', 'focusSessions', 'decks', 'photos', 'undoHistory'];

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
  const names = [...BACKUP_TABLES, ...LINKING_TABLES];
  await db.transaction('rw', [...names, 'syncQueue'], async () => {
    const ids: IdChanges = new Map();
    for (const name of BACKUP_TABLES) {
      const oldIds = await db.table<SyncedRecord, string>(name).toCollection().primaryKeys();
      for (const id of oldIds) ids.set(id, newId());
      // The account may have taken some under their old ids, and would bring them back as doubles.
      await queueDeletions({ [name]: oldIds });
    }

    for (const name of names) {
      const records = await db.table(name).toArray();
      if (!LINKING_TABLES.includes(name)) await db.table(name).clear();
      await db.table(name).bulkPut(withChangedLinks(records, ids));
    }
  });
}
