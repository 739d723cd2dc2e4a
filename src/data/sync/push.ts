import { type BackendClient, isBackendConfigured, openBackend } from '../backend.ts';
import { now } from '../clock.ts';
import { db } from '../database.ts';
import type { SyncedRecord, SyncQueueEntry } from '../records.ts';
import { buildCloudRow } from './cloudRows.ts';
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

const ROWS_PER_REQUEST = 1000;

/** Sends of one table that are under way. */
const sending = new Map<string, Set<Promise<void>>>();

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
  const entries = ids.map((id, index) => {
    const other = waiting[index];
    return other?.op === 'delete' ? other : deletionEntry(table, { id, deletedAt: now() });
  });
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
    if (entries.length === 1) return dropSettled(entries);
    // One refused row refuses the whole list.
    for (const entry of entries) await pushEntries([entry], userId);
  }
}

/** Sends entries of one table and kind; throws when the backend does not take them all. */
export async function sendEntries(entries: SyncQueueEntry[], userId: string): Promise<void> {
  const backend = await openBackend();
  if (!backend) return;
  const [{ table, op }] = entries;
  if (op === 'delete') {
    // A copy on its way would come back after the deletion.
    await Promise.allSettled(sending.get(table) ?? []);
    const deletions = entries.map(({ rowId, queuedAt }) => ({ id: rowId, deletedAt: queuedAt }));
    return deleteRows(backend, table, deletions, userId);
  }

  const records = entries.map(({ data }) => data as SyncedRecord);
  const sends = sending.get(table) ?? new Set();
  const send = upsertRows(backend, table, records, userId);
  sending.set(table, sends.add(send));
  await send.finally(() => sends.delete(send));
}

/** Whether trying again is of no use. */
export function isRefusedForGood(error: unknown): boolean {
  const { message = '' } = (error ?? {}) as { message?: string };
  return /row-level security policy|violates foreign key constraint/i.test(message);
}

async function upsertRows(
  backend: BackendClient,
  table: string,
  records: SyncedRecord[],
  userId: string,
): Promise<void> {
  const rows = records.map((record) => buildCloudRow(table, record.id, userId, record));
  await backend.from(table).upsert(rows).throwOnError();
  await clearTombstones(backend, table, records, userId);
}

async function deleteRows(
  backend: BackendClient,
  table: string,
  deletions: Deletion[],
  userId: string,
): Promise<void> {
  const times = Map.groupBy(deletions, ({ deletedAt }) => deletedAt);
  for (const [deletedAt, sameTime] of times) {
    for (const batch of inBatches(sameTime, IDS_PER_REQUEST)) {
      await backend
        .from(table)
        .delete()
        .in('id', idsOf(batch))
        // Another device may have changed the record later: then that copy stays.
        .or(`data->updatedAt.is.null,data->updatedAt.lte.${deletedAt}`)
        .throwOnError();
    }
  }
  await writeTombstones(backend, table, deletions, userId);
}
