import { type BackendClient, openBackend } from '../backend.ts';
import { db, putUnstamped } from '../database.ts';
import type { SyncedRecord } from '../records.ts';
import type { RecordTableName } from '../recordTables.ts';
import { cloudPages, type ReceivedRow } from './cloudRead.ts';
import {
  hasDeckSchoolYear,
  isDevicePhoto,
  localTableFor,
  SYNCED_TABLES,
  stripDeckSchoolYear,
} from './cloudRows.ts';
import { isInvalidSyncRow, laterStamp, mergeRecords, type Tombstones } from './merge.ts';
import { deleteRows, pushRows } from './push.ts';
import { pullSettings } from './settingsPull.ts';
import { deletedHere } from './syncQueue.ts';
import {
  byTable,
  fetchAllTombstones,
  fetchTombstoneDelta,
  idsOf,
  inBatches,
  ROWS_PER_PAGE,
} from './tombstones.ts';

/** What one table step came to. */
export interface TableResult {
  /** Records and deletions that arrived. */
  count: number;
  /** The latest server time that a later delta can start from. */
  newestStamp?: string;
  /** Everything was read. */
  ok: boolean;
}

/** Rows of the last minute before the stamp are read again: their order is not that of time. */
const DELTA_OVERLAP_MS = 60_000;

/** The last complete pull of this run, and the server time up to which everything arrived. */
let lastPull: { userId: string; stamp?: string } | null = null;

let running: { userId: string; pull: Promise<boolean> } | null = null;

/**
 * Brings device and cloud to the same records; answers whether anything arrived. A call for the
 * same user joins the pull that is under way.
 */
export function pullAndMergeAll(userId: string, wantsDelta = false): Promise<boolean> {
  if (running?.userId === userId) return running.pull;
  const pull = pullAll(userId, wantsDelta).finally(() => {
    if (running?.pull === pull) running = null;
  });
  running = { userId, pull };
  return pull;
}

/** Settles when no pull is under way that may have read before now. */
export async function pullsEnded(): Promise<void> {
  await running?.pull.catch(() => {});
}

/** Whether everything of the user has arrived on this device since the app started. */
export function hasPulledAll(userId: string): boolean {
  return lastPull?.userId === userId;
}

async function pullAll(userId: string, wantsDelta: boolean): Promise<boolean> {
  const backend = await openBackend();
  if (!backend) return false;

  const oldStamp = lastPull?.userId === userId ? lastPull.stamp : undefined;
  const start = wantsDelta && oldStamp ? withOverlap(oldStamp) : undefined;
  const delta = start ? await fetchTombstoneDelta(backend, userId, start) : null;
  const since = delta ? start : undefined;
  const { tombstones, ok } = delta
    ? { tombstones: delta, ok: true }
    : await fetchAllTombstones(backend, userId);

  const deletions = byTable(tombstones);
  const results = await Promise.all([
    pullSettings(backend, userId, since),
    ...SYNCED_TABLES.map((table) => {
      const localTable = localTableFor(table) as RecordTableName;
      return syncTable(table, localTable, userId, deletions.get(table) ?? new Map(), since);
    }),
  ]);
  if (ok && results.every((result) => result.ok)) {
    const stamps = results.map(({ newestStamp }) => newestStamp);
    lastPull = { userId, stamp: stamps.reduce(laterStamp, oldStamp) };
  }
  return results.some(({ count }) => count > 0);
}

/** Brings one table to the same records on both sides; with `since`, only what changed later. */
export async function syncTable(
  table: string,
  localTable: RecordTableName,
  userId: string,
  tombstones: Tombstones,
  since?: string,
): Promise<TableResult> {
  const backend = await openBackend();
  if (!backend) return { count: 0, ok: false };
  const result: TableResult = { count: 0, ok: true };
  const received = new Set<string>();
  const merge = (cloud: SyncedRecord[], ids: string[]) =>
    mergeBatch({ backend, table, localTable, userId, tombstones }, cloud, ids);

  for await (const rows of cloudPages(backend, table, userId, since)) {
    if (!rows) return { ...result, ok: false };
    // Later pages are read later: what changed before them in the first one must come again.
    result.newestStamp ??= newestStamp(rows);
    const records = rows.flatMap(({ data }) => data ?? []);
    for (const { id } of records) received.add(id);
    result.count += await merge(records, idsOf(records));
  }

  const others = since ? [...tombstones.keys()] : await localIds(localTable);
  const missing = others.filter((id) => !received.has(id));
  for (const ids of inBatches(missing, ROWS_PER_PAGE)) result.count += await merge([], ids);
  return result;
}

interface TableStep {
  backend: BackendClient;
  table: string;
  localTable: RecordTableName;
  userId: string;
  tombstones: Tombstones;
}

/** Merges received records with the local ones of the given ids; answers how much arrived. */
async function mergeBatch(
  { backend, table, localTable, userId, tombstones }: TableStep,
  received: SyncedRecord[],
  ids: string[],
): Promise<number> {
  if (ids.length === 0) return 0;
  const cloud = usableRecords(table, received);
  const merge = await db.transaction('rw', db.table(localTable), db.syncQueue, async () => {
    const stored = await storedRecords(localTable, ids);
    const deletions = latestOf(tombstones, await deletedHere(table, ids));
    const merged = mergeRecords(usableRecords(table, stored), cloud, deletions);

    const invalid = stored.filter((record) => isInvalidSyncRow(table, record));
    const outdated = stored.filter((record) => hasDeckSchoolYear(table, record));
    const renewed = outdated.map((record) => stripDeckSchoolYear(table, record));
    await putUnstamped(localTable, [...renewed, ...merged.toApplyLocal] as never[]);
    await db.table(localTable).bulkDelete(idsOf([...invalid, ...merged.toDeleteLocal]));
    return merged;
  });

  const misfiled = received.filter((record) => isInvalidSyncRow(table, record));
  await removeFromCloud(backend, table, [...misfiled, ...merge.toDeleteCloud]);
  await pushRows(table, merge.toUpload, userId);
  return cloud.length + merge.toDeleteLocal.length;
}

/** The records that take part in the merge, in today's form. */
function usableRecords(table: string, records: SyncedRecord[]): SyncedRecord[] {
  return records
    .filter((record) => !isInvalidSyncRow(table, record))
    .filter((record) => table !== 'photos' || !isDevicePhoto(record))
    .map((record) => stripDeckSchoolYear(table, record));
}

async function storedRecords(name: RecordTableName, ids: string[]): Promise<SyncedRecord[]> {
  const records = await db.table<SyncedRecord, string>(name).bulkGet(ids);
  return records.filter((record) => record !== undefined);
}

/** Deletes these copies, but no newer ones that may have come meanwhile. */
async function removeFromCloud(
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

function newestStamp(rows: ReceivedRow[]): string | undefined {
  return rows.map((row) => row.server_updated_at).reduce(laterStamp, undefined);
}

async function localIds(name: RecordTableName): Promise<string[]> {
  return db.table<SyncedRecord, string>(name).toCollection().primaryKeys();
}

function latestOf(a: Tombstones, b: Tombstones): Tombstones {
  const latest = new Map(a);
  for (const [id, deletedAt] of b) latest.set(id, Math.max(deletedAt, a.get(id) ?? 0));
  return latest;
}

function withOverlap(stamp: string): string {
  return new Date(Date.parse(stamp) - DELTA_OVERLAP_MS).toISOString();
}
