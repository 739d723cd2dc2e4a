import type { BackendClient } from '../clients/backend.ts';
import { logEvent } from '../clients/eventLog.ts';
import type { SyncedRecord } from '../model/records.ts';
import type { Tombstones } from './merge.ts';
import type { Deletion } from './syncQueue.ts';

export interface Tombstone {
  table_name: string;
  row_id: string;
  /** Epoch milliseconds. Copies of the record that were changed later are kept. */
  deleted_at: number;
}

/** Ids that fit into the URL of one request. */
export const IDS_PER_REQUEST = 100;
/** The most rows that the backend returns for one request. */
export const ROWS_PER_PAGE = 1000;

/**
 * Deletes records in the cloud, except those that are newer than their deletion, and tells the
 * pupil's other devices. Throws when the deletions cannot be stored.
 */
export async function writeTombstones(
  backend: BackendClient,
  table: string,
  deletions: Deletion[],
  userId: string,
): Promise<void> {
  if (deletions.length === 0) return;
  const rows = deletions.map(({ id, deletedAt }) => ({
    user_id: userId,
    table_name: table,
    row_id: id,
    deleted_at: deletedAt,
  }));
  const onConflict = 'user_id,table_name,row_id';
  const { error } = await backend.from('sync_tombstones').upsert(rows, { onConflict });
  if (!error) return;
  logEvent(
    'warn',
    'sync-tombstone',
    `Grabstein konnte nicht gesetzt werden (${table}): ${error.message}`,
  );
  throw error;
}

/** The tombstones of these records; throws when they cannot be read. */
export async function tombstonesOf(
  backend: BackendClient,
  table: string,
  ids: string[],
  userId: string,
): Promise<Tombstones> {
  const tombstones: Tombstones = new Map();
  for (const batch of inBatches(ids, IDS_PER_REQUEST)) {
    const rows = backend
      .from('sync_tombstones')
      .select('row_id, deleted_at')
      .eq('user_id', userId)
      .eq('table_name', table)
      .in('row_id', batch);
    const { data } = await rows.throwOnError();
    for (const { row_id, deleted_at } of data) tombstones.set(row_id, deleted_at);
  }
  return tombstones;
}

/**
 * Removes the tombstones of records that were written again. A leftover tombstone does not
 * delete a newer record, so a failure is only logged.
 */
export async function clearTombstones(
  backend: BackendClient,
  table: string,
  records: SyncedRecord[],
  userId: string,
): Promise<void> {
  const requests = inBatches(records, IDS_PER_REQUEST).map((batch) =>
    backend
      .from('sync_tombstones')
      .delete()
      .eq('user_id', userId)
      .eq('table_name', table)
      .in('row_id', idsOf(batch))
      .lt('deleted_at', Math.min(...batch.map(({ updatedAt = 0 }) => updatedAt))),
  );
  for (const { error } of await Promise.all(requests)) {
    if (error) console.warn('tombstone clear failed', error);
  }
}

/** All deletions of any age; after an error, `ok` is false and the list is incomplete. */
export async function fetchAllTombstones(
  backend: BackendClient,
  userId: string,
): Promise<{ tombstones: Tombstone[]; ok: boolean }> {
  const tombstones: Tombstone[] = [];
  for (let page = 0; ; page++) {
    const { data, error } = await backend
      .from('sync_tombstones')
      .select('table_name, row_id, deleted_at')
      .eq('user_id', userId)
      .order('deleted_at', { ascending: false })
      .order('row_id')
      .range(page * ROWS_PER_PAGE, (page + 1) * ROWS_PER_PAGE - 1);
    if (error) {
      console.warn('tombstones fetch error:', error);
      return { tombstones, ok: false };
    }
    tombstones.push(...data);
    if (data.length < ROWS_PER_PAGE) return { tombstones, ok: true };
  }
}

/** The deletions since a server time; null after an error, or when there may be more. */
export async function fetchTombstoneDelta(
  backend: BackendClient,
  userId: string,
  since: string,
): Promise<Tombstone[] | null> {
  const { data, error } = await backend
    .from('sync_tombstones')
    .select('table_name, row_id, deleted_at')
    .eq('user_id', userId)
    .gt('server_updated_at', since)
    .limit(ROWS_PER_PAGE);
  if (error) console.warn('tombstones delta fetch error:', error);
  return data && data.length < ROWS_PER_PAGE ? data : null;
}

export function byTable(tombstones: Tombstone[]): Map<string, Tombstones> {
  const tables = new Map<string, Tombstones>();
  for (const { table_name, row_id, deleted_at } of tombstones) {
    const table = tables.get(table_name) ?? new Map();
    tables.set(table_name, table.set(row_id, deleted_at));
  }
  return tables;
}

export function idsOf(records: { id: string }[]): string[] {
  return records.map(({ id }) => id);
}

export function inBatches<T>(items: T[], size: number): T[][] {
  const count = Math.ceil(items.length / size);
  return Array.from({ length: count }, (_, index) => items.slice(index * size, (index + 1) * size));
}
