import { type BackendClient, openBackend } from '../backend.ts';
import { db, putUnstamped } from '../database.ts';
import type { SyncedRecord } from '../records.ts';
import type { RecordTableName } from '../recordTables.ts';
import {
  hasDeckSchoolYear,
  isDevicePhoto,
  localTableFor,
  stripDeckSchoolYear,
} from './cloudRows.ts';
import { isInvalidSyncRow, mergeRecords, type Tombstones } from './merge.ts';
import { deleteRows, pushRows } from './push.ts';
import { deletedHere, syncQueueKey } from './syncQueue.ts';
import { idsOf } from './tombstones.ts';

/** What a merge changed on this device. */
export interface LocalChanges {
  written: SyncedRecord[];
  removed: string[];
}

/**
 * Merges received records of one table with the local ones of the given ids, and sends the cloud
 * what is newer here.
 */
export async function mergeReceived(
  table: string,
  received: SyncedRecord[],
  ids: string[],
  tombstones: Tombstones,
  userId: string,
): Promise<LocalChanges> {
  const backend = await openBackend();
  const name = localTableFor(table);
  if (!backend || !name || ids.length === 0) return { written: [], removed: [] };

  const deletions = await deletedHere(table);
  const { merge, removed } = await db.transaction('rw', db.table(name), async () => {
    const stored = await storedRecords(name, ids);
    for (const { id } of stored) deletions.delete(id);
    const latest = latestOf(tombstones, deletions);
    const merge = mergeRecords(usable(table, stored), usable(table, received), latest);

    const invalid = stored.filter((record) => isInvalidSyncRow(table, record));
    const removed = idsOf([...invalid, ...merge.toDeleteLocal]);
    const outdated = stored.filter((record) => hasDeckSchoolYear(table, record));
    const renewed = outdated.map((record) => stripDeckSchoolYear(table, record));
    await putUnstamped(name, [...renewed, ...merge.toApplyLocal] as never[]);
    await db.table(name).bulkDelete(removed);
    return { merge, removed };
  });

  const misfiled = received.filter((record) => isInvalidSyncRow(table, record));
  await removeCopies(backend, table, [...misfiled, ...merge.toDeleteCloud]);
  await pushRows(table, await withoutWaiting(table, merge.toUpload), userId);
  return { written: merge.toApplyLocal, removed };
}

/** The records that take part in the merge, in today's form. */
function usable(table: string, records: SyncedRecord[]): SyncedRecord[] {
  return records
    .filter((record) => !isInvalidSyncRow(table, record))
    .filter((record) => table !== 'photos' || !isDevicePhoto(record))
    .map((record) => stripDeckSchoolYear(table, record));
}

/** Neighbours, as in a page, come in one read; reading them one by one takes much longer. */
async function storedRecords(name: RecordTableName, ids: string[]): Promise<SyncedRecord[]> {
  const table = db.table<SyncedRecord, string>(name);
  const sorted = ids.toSorted();
  const neighbours = table.where('id').between(sorted[0], sorted.at(-1), true, true);
  if ((await neighbours.count()) > 2 * ids.length) {
    return (await table.bulkGet(ids)).filter((record) => record !== undefined);
  }
  const wanted = new Set(ids);
  return (await neighbours.toArray()).filter(({ id }) => wanted.has(id));
}

/** Deletes these copies from the cloud, but no newer ones that came meanwhile. */
async function removeCopies(
  backend: BackendClient,
  table: string,
  records: SyncedRecord[],
): Promise<void> {
  try {
    const copies = records.map(({ id, updatedAt = 0 }) => ({ id, deletedAt: updatedAt }));
    await deleteRows(backend, table, copies);
  } catch (error) {
    console.warn('sync zombie cleanup error', table, error);
  }
}

/** What the queue holds is sent from there. */
async function withoutWaiting(table: string, records: SyncedRecord[]): Promise<SyncedRecord[]> {
  const keys = records.map(({ id }) => syncQueueKey(table, id));
  const waiting = await db.syncQueue.bulkGet(keys);
  return records.filter((_, index) => !waiting[index]);
}

function latestOf(a: Tombstones, b: Tombstones): Tombstones {
  if (b.size === 0) return a;
  const latest = new Map(a);
  for (const [id, deletedAt] of b) latest.set(id, Math.max(deletedAt, a.get(id) ?? 0));
  return latest;
}
