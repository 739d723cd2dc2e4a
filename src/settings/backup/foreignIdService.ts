import { openBackend } from '#/data/backend.ts';
import { db } from '#/data/database.ts';
import { newId } from '#/data/newId.ts';
import type { SyncedRecord } from '#/data/records.ts';
import { RECORD_TABLES } from '#/data/recordTables.ts';
import { buildCloudRow } from '#/data/sync/cloudRows.ts';
import { isRefusedForGood, ROWS_PER_REQUEST } from '#/data/sync/push.ts';
import { queueDeletions, queueWrites } from '#/data/sync/syncQueue.ts';
import { idsOf, inBatches } from '#/data/sync/tombstones.ts';
import { BACKUP_TABLES } from './backupFile.ts';
import { withChangedLinks } from './otherIds.ts';

/** No part of a backup, but their records name those of one. */
const LINKING_TABLES = ['lessonChanges', 'focusSessions', 'decks', 'photos', 'undoHistory'];

/**
 * Whether imported records bear ids that another account holds, as those of a friend's file do.
 * The backend tells so only by refusing them; null when it could not be asked.
 */
export async function hasForeignIds(userId: string): Promise<boolean | null> {
  const backend = await openBackend();
  for (const name of BACKUP_TABLES) {
    const { cloud } = RECORD_TABLES[name];
    if (!backend || !cloud) continue;
    const records: SyncedRecord[] = await db.table(name).toArray();
    const rows = records.map((record) => buildCloudRow(cloud, record.id, userId, record));
    for (const batch of inBatches(rows, ROWS_PER_REQUEST)) {
      const { error } = await backend.from(cloud).upsert(batch);
      if (error) return isRefusedForGood(error) || null;
    }
  }
  return false;
}

/** Gives the imported records ids that nobody has; the caller reloads the store. */
export async function renewImportedIds(): Promise<void> {
  const names = [...BACKUP_TABLES, ...LINKING_TABLES];
  await db.transaction('rw', [...names, 'syncQueue'], async () => {
    const oldIds: Record<string, string[]> = {};
    for (const name of BACKUP_TABLES) {
      oldIds[name] = await db.table<SyncedRecord, string>(name).toCollection().primaryKeys();
    }
    const ids = new Map(
      Object.values(oldIds)
        .flat()
        .map((id) => [id, newId()]),
    );

    for (const name of names) {
      const renewed: SyncedRecord[] = withChangedLinks(await db.table(name).toArray(), ids);
      await db.table(name).bulkPut(renewed);
      await queueWrites({ [name]: await db.table(name).bulkGet(idsOf(renewed)) });
    }
    // Last, so that the account is never without both. What it holds under the old ids would
    // come back as doubles.
    await queueDeletions(oldIds);
    for (const name of BACKUP_TABLES) await db.table(name).bulkDelete(oldIds[name]);
  });
}
