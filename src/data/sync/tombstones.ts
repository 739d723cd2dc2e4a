import type { BackendClient } from '../backend.ts';
import { logEvent } from '../eventLog.ts';
import type { SyncedRecord } from '../records.ts';
import type { Deletion } from './syncQueue.ts';

/** Ids that fit into the address of one request. */
export const IDS_PER_REQUEST = 100;

/** Tells the pupil's other devices about deletions; throws when the backend does not take it. */
export async function writeTombstones(
  backend: BackendClient,
  table: string,
  deletions: Deletion[],
  userId: string,
): Promise<void> {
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

/**
 * Forgets the deletion of records that were written again. A tombstone that stays does no harm
 * to a newer record, so nothing waits for a failure here.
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

export function idsOf(records: { id: string }[]): string[] {
  return records.map(({ id }) => id);
}

export function inBatches<T>(items: T[], size: number): T[][] {
  const count = Math.ceil(items.length / size);
  return Array.from({ length: count }, (_, index) => items.slice(index * size, (index + 1) * size));
}
