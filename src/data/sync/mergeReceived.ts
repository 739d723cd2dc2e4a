import { openBackend } from '../clients/backend.ts';
import { db, putUnstamped } from '../clients/database.ts';
import type { SyncedRecord } from '../model/records.ts';
import type { RecordTableName } from '../model/recordTables.ts';
import {
  hasDeckSchoolYear,
  isDevicePhoto,
  localTableFor,
  stripDeckSchoolYear,
} from './cloudRows.ts';
import { isInvalidSyncRow, mergeRecords, type Tombstones } from './merge.ts';
import { deleteRows, pushRows } from './push.ts';
import { deletedRecently, syncQueueKey, waitingDeletions } from './syncQueue.ts';
import { idsOf } from './tombstones.ts';

/** What received records came to, and what the cloud has to learn in return. */
export interface ReceivedMerge {
  /** The received copies that this device holds now, those that it held already included. */
  held: SyncedRecord[];
  removed: string[];
  toUpload: SyncedRecord[];
  toDeleteCloud: SyncedRecord[];
}

/** Merges received records of one table with the local ones of the given ids. */
export async function mergeReceived(
  table: string,
  received: SyncedRecord[],
  ids: string[],
  tombstones: Tombstones,
): Promise<ReceivedMerge> {
  const name = localTableFor(table);
  if (!name || ids.length === 0) return { held: [], removed: [], toUpload: [], toDeleteCloud: [] };

  // Read before: a transaction that holds the queue would keep every action of the pupil waiting.
  const waiting = await waitingDeletions(table);
  return db.transaction('rw', db.table(name), async () => {
    const stored = await storedRecords(name, ids);
    const deletions = latestOf(waiting, deletedRecently(table, ids));
    // What exists was restored, or never deleted after all.
    for (const { id } of stored) deletions.delete(id);
    const copies = lastOfEach(usable(table, received));
    const merge = mergeRecords(usable(table, stored), copies, latestOf(tombstones, deletions));

    const removed = idsOf([...misfiled(table, stored), ...merge.toDeleteLocal]);
    const outdated = stored.filter((record) => hasDeckSchoolYear(table, record));
    const renewed = outdated.map((record) => stripDeckSchoolYear(table, record));
    const written = [...renewed, ...merge.toApplyLocal];
    // Even an empty write would make the other tabs load again.
    if (written.length > 0) await putUnstamped(name, written as never[]);
    if (removed.length > 0) await db.table(name).bulkDelete(removed);

    const beaten = new Set(idsOf([...merge.toUpload, ...merge.toDeleteCloud]));
    return {
      held: copies.filter(({ id }) => !beaten.has(id)),
      removed,
      toUpload: merge.toUpload,
      toDeleteCloud: [...misfiled(table, received), ...merge.toDeleteCloud],
    };
  });
}

/** Tells the cloud what a merge found to be newer on this device; false when that has to wait. */
export async function answerCloud(
  table: string,
  { toUpload, toDeleteCloud }: ReceivedMerge,
  userId: string,
): Promise<boolean> {
  await removeCopies(table, toDeleteCloud);
  return pushRows(table, await withoutWaiting(table, toUpload), userId);
}

function misfiled(table: string, records: SyncedRecord[]): SyncedRecord[] {
  return records.filter((record) => isInvalidSyncRow(table, record));
}

/** The records that take part in the merge, in today's form. */
function usable(table: string, records: SyncedRecord[]): SyncedRecord[] {
  return records
    .filter((record) => !isInvalidSyncRow(table, record))
    .filter((record) => table !== 'photos' || !isDevicePhoto(record))
    .map((record) => stripDeckSchoolYear(table, record));
}

/** Live changes that were gathered may tell of one record several times. */
function lastOfEach(records: SyncedRecord[]): SyncedRecord[] {
  return [...new Map(records.map((record) => [record.id, record])).values()];
}

/** Neighbours, as in a page, come in one read; reading them one by one takes much longer. */
async function storedRecords(name: RecordTableName, ids: string[]): Promise<SyncedRecord[]> {
  const table = db.table<SyncedRecord, string>(name);
  const sorted = ids.toSorted();
  const neighbours = table.where('id').between(sorted[0], sorted.at(-1), true, true);
  const count = await neighbours.count();
  if (count === 0) return [];
  if (count > 2 * ids.length) {
    return (await table.bulkGet(ids)).filter((record) => record !== undefined);
  }
  const wanted = new Set(ids);
  return (await neighbours.toArray()).filter(({ id }) => wanted.has(id));
}

/** Deletes these copies from the cloud, but no newer ones that came meanwhile. */
async function removeCopies(table: string, records: SyncedRecord[]): Promise<void> {
  try {
    const backend = await openBackend();
    const copies = records.map(({ id, updatedAt = 0 }) => ({ id, deletedAt: updatedAt }));
    if (backend) await deleteRows(backend, table, copies);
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
