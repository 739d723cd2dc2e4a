import { now } from '../base/clock.ts';
import {
  type BackendClient,
  isBackendConfigured,
  openBackend,
  recordTable,
} from '../clients/backend.ts';
import { db } from '../clients/database.ts';
import type { SyncedRecord, SyncQueueEntry } from '../model/records.ts';
import { buildCloudRow } from './cloudRows.ts';
import { dropRefused, noteTaken } from './refusedRecords.ts';
import {
  type Deletion,
  deletionEntry,
  dropSettled,
  enqueueSync,
  recordEntries,
  syncQueueKey,
} from './syncQueue.ts';
import {
  clearTombstones,
  IDS_PER_REQUEST,
  idsOf,
  inBatches,
  writeTombstones,
} from './tombstones.ts';

export const ROWS_PER_REQUEST = 1000;

/** The last send of each table. */
const lastSends = new Map<string, Promise<unknown>>();

export function pushRow(table: string, record: SyncedRecord, userId: string): Promise<void> {
  return pushRows(table, [record], userId);
}

/** Sends records of one table as they are stored now; what the backend does not take waits. */
export async function pushRows(
  table: string,
  records: SyncedRecord[],
  userId: string,
): Promise<void> {
  if (!isBackendConfigured) return;
  const entries = recordEntries(table, records);
  for (const batch of inBatches(entries, ROWS_PER_REQUEST)) await pushEntries(batch, userId);
}

export function pushDelete(table: string, id: string, userId: string): Promise<void> {
  return pushDeletes(table, [id], userId);
}

/** Deletes records in the cloud as of the time when they were deleted here. */
export async function pushDeletes(table: string, ids: string[], userId: string): Promise<void> {
  if (!isBackendConfigured) return;
  const waiting = await db.syncQueue.bulkGet(ids.map((id) => syncQueueKey(table, id)));
  const deletedAt = now();
  const entries = ids
    .map((id, index) => waiting[index] ?? deletionEntry(table, { id, deletedAt }))
    // The record was restored a moment later: its own push follows.
    .filter(({ op }) => op === 'delete');
  // A record that this device does not hold has no entry yet, and needs its tombstone all the same.
  if (waiting.includes(undefined)) await enqueueSync(entries);
  await pushEntries(entries, userId);
}

async function pushEntries(entries: SyncQueueEntry[], userId: string): Promise<void> {
  if (entries.length === 0) return;
  try {
    await sendEntries(entries, userId);
    await dropSettled(entries);
  } catch (error) {
    const [{ table, op }] = entries;
    console.warn(op === 'delete' ? 'sync delete error' : 'sync error', table, error);
    if (op === 'delete' || !isRefusedForGood(error)) return enqueueSync(entries);
    if (entries.length === 1) return dropRefused(entries[0]);
    // One refused row refuses the whole list.
    for (const half of inBatches(entries, Math.ceil(entries.length / 2))) {
      await pushEntries(half, userId);
    }
  }
}

/** Sends entries of one table and kind; throws when the backend does not take them all. */
export function sendEntries(entries: SyncQueueEntry[], userId: string): Promise<void> {
  const [{ table, op }] = entries;
  return inTurn(table, async () => {
    const backend = await openBackend();
    if (!backend) return;
    if (op === 'delete') {
      const deletions = entries.map(({ rowId, queuedAt }) => ({ id: rowId, deletedAt: queuedAt }));
      await deleteRows(backend, table, deletions);
      await writeTombstones(backend, table, deletions, userId);
    } else {
      const records = entries.map(({ data }) => data as SyncedRecord);
      const rows = records.map((record) => buildCloudRow(table, record.id, userId, record));
      await recordTable(backend, table).upsert(rows).throwOnError();
      noteTaken(entries);
      await clearTombstones(backend, table, records, userId);
    }
  });
}

/** One send of a table after the other: a record never arrives after its deletion. */
export function inTurn<Result>(table: string, send: () => Promise<Result>): Promise<Result> {
  const sent = (lastSends.get(table) ?? Promise.resolve()).then(send, send);
  lastSends.set(table, sent);
  return sent;
}

/** Whether trying again is of no use. */
export function isRefusedForGood(error: unknown): boolean {
  const { message = '' } = (error ?? {}) as { message?: string };
  return /row-level security policy|violates foreign key constraint/i.test(message);
}

/** Deletes the copies that are not newer than the deletion. */
export async function deleteRows(
  backend: BackendClient,
  table: string,
  deletions: Deletion[],
): Promise<void> {
  const times = Map.groupBy(deletions, ({ deletedAt }) => deletedAt);
  for (const [deletedAt, sameTime] of times) {
    for (const batch of inBatches(sameTime, IDS_PER_REQUEST)) {
      await recordTable(backend, table)
        .delete()
        .in('id', idsOf(batch))
        .or(`data->updatedAt.is.null,data->updatedAt.lte.${deletedAt}`)
        .throwOnError();
    }
  }
}
