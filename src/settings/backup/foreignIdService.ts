import { openBackend } from '#/data/backend.ts';
import { afterRepair, db, putUnstamped } from '#/data/database.ts';
import { newId } from '#/data/newId.ts';
import type { SyncedRecord } from '#/data/records.ts';
import { RECORD_TABLES, type RecordTableName } from '#/data/recordTables.ts';
import { sameContent } from '#/data/sameContent.ts';
import { cloudPages } from '#/data/sync/cloudRead.ts';
import { buildCloudRow } from '#/data/sync/cloudRows.ts';
import { inTurn, isRefusedForGood, ROWS_PER_REQUEST } from '#/data/sync/push.ts';
import { queueWrites, syncQueueKey } from '#/data/sync/syncQueue.ts';
import { idsOf, inBatches } from '#/data/sync/tombstones.ts';
import { BACKUP_TABLES, RECORDS_AT_A_TIME } from './backupFile.ts';
import { type IdChanges, withChangedLinks } from './otherIds.ts';

/** No part of a backup, but their records name those of one. */
const LINKING_TABLES = [
  'lessonChanges',
  'focusSessions',
  'decks',
  'photos',
  'undoHistory',
] as const;

/**
 * The ids under which imported records do not get into the account, as those of a friend's file.
 * None of them is in the account, so none of its other devices relies on it.
 */
export async function findRefusedIds(userId: string): Promise<string[]> {
  const refused = BACKUP_TABLES.map(async (name) => {
    const { cloud } = RECORD_TABLES[name];
    if (!cloud) return [];
    const records: SyncedRecord[] = await db.table(name).toArray();
    // In turn: a record that is just on its way belongs to the account.
    return inTurn(cloud, () => offerNewRecords(cloud, records, userId));
  });
  return (await Promise.all(refused)).flat();
}

/**
 * Gives these records ids that nobody has, and lets every link follow; the caller reloads the
 * store. The old ids get no tombstones: another device may hold work under them.
 */
export async function renewIds(oldIds: string[]): Promise<void> {
  const names = [...BACKUP_TABLES, ...LINKING_TABLES];
  const wanted = new Set(oldIds);
  await db.transaction('rw', [...names, 'syncQueue'], async () => {
    const ids: IdChanges = new Map();
    for (const name of BACKUP_TABLES) {
      // Another tab may have been quicker.
      const stored = await db.table<SyncedRecord, string>(name).toCollection().primaryKeys();
      for (const id of stored) if (wanted.has(id)) ids.set(id, newId());
    }
    for (const name of names) {
      const records: SyncedRecord[] = await db.table(name).toArray();
      for (const batch of inBatches(records, RECORDS_AT_A_TIME)) await relink(name, batch, ids);
    }
  });
}

/**
 * Sends the records that the account lacks, and answers the ids of the lists that were refused.
 * Only so does the backend tell that another account holds an id, and it does not say which.
 */
async function offerNewRecords(
  table: string,
  records: SyncedRecord[],
  userId: string,
): Promise<string[]> {
  const backend = await openBackend();
  if (!backend || records.length === 0) return [];
  const held = new Set<string>();
  for await (const rows of cloudPages(backend, table, userId)) {
    if (!rows) throw new Error(`Der Cloud-Stand von ${table} konnte nicht gelesen werden.`);
    for (const { id } of rows) held.add(id);
  }

  const refused: string[] = [];
  const lacking = records.filter(({ id }) => !held.has(id));
  for (const batch of inBatches(lacking, ROWS_PER_REQUEST)) {
    const rows = batch.map((record) => buildCloudRow(table, record.id, userId, record));
    const { error } = await backend.from(table).upsert(rows);
    if (error && !isRefusedForGood(error)) throw error;
    if (error) refused.push(...idsOf(batch));
  }
  return refused;
}

async function relink(
  name: RecordTableName,
  records: SyncedRecord[],
  ids: IdChanges,
): Promise<void> {
  const changed = records.flatMap((record) => {
    const relinked = withChangedLinks(record, ids);
    return sameContent(relinked, record) ? [] : [afterRepair(relinked)];
  });
  await putUnstamped(name, changed as never[]);
  await queueWrites({ [name]: changed });

  const oldIds = idsOf(records).filter((id) => ids.has(id));
  await db.table(name).bulkDelete(oldIds);
  const { cloud } = RECORD_TABLES[name];
  if (cloud) await db.syncQueue.bulkDelete(oldIds.map((id) => syncQueueKey(cloud, id)));
}
