import { type BackendClient, openBackend } from '../backend.ts';
import { now } from '../clock.ts';
import { db, putUnstamped } from '../database.ts';
import { readStored, removeStored, writeStored } from '../deviceStorage.ts';
import type { Photo, SyncedRecord } from '../records.ts';
import type { RecordTableName } from '../recordTables.ts';
import { sameContent } from '../sameContent.ts';
import { cloudPages } from './cloudRead.ts';
import {
  buildCloudRow,
  isDevicePhoto,
  localTableFor,
  SYNCED_TABLES,
  stripDeckSchoolYear,
} from './cloudRows.ts';
import type { Tombstones } from './merge.ts';
import { deleteRows, ROWS_PER_REQUEST } from './push.ts';
import { upsertSettings } from './settingsPush.ts';
import { dropSettled } from './syncQueue.ts';
import {
  byTable,
  fetchAllTombstones,
  inBatches,
  ROWS_PER_PAGE,
  writeTombstones,
} from './tombstones.ts';

/** How much a wipe removed. */
export interface WipeCounts {
  rows: number;
  files: number;
}

const PHOTO_BUCKET = 'photos';
const WIPE_KEY = 'pultino:cloud_wiped';

/** Sends every local record and the settings; fails when the backend did not take them all. */
export async function uploadAllToCloud(userId: string): Promise<void> {
  const backend = await openBackend();
  if (!backend) return;
  const uploads = SYNCED_TABLES.map((table) => uploadTable(backend, table, userId));
  const settings = await db.settings.get('app');
  if (settings) uploads.push(upsertSettings(backend, settings, userId));
  const failures = (await Promise.allSettled(uploads)).filter(
    ({ status }) => status === 'rejected',
  );
  if (failures.length > 0) throw (failures[0] as PromiseRejectedResult).reason;
}

/** Deletes every row and every photo of the user in the cloud. */
export async function wipeCloudData(userId: string): Promise<WipeCounts> {
  const backend = await openBackend();
  if (!backend) return { rows: 0, files: 0 };
  writeStored(WIPE_KEY, '1');
  const deletions = [...SYNCED_TABLES, 'user_settings'].map(async (table) => {
    const column = table === 'user_settings' ? 'user_id' : 'id';
    const rows = backend.from(table).delete().eq('user_id', userId).select(column);
    return (await rows.throwOnError()).data.length;
  });
  // After a failure the live channel opens again, and must not hear of a deletion that was late.
  await Promise.allSettled(deletions);
  const counts = await Promise.all(deletions);
  const files = await removeAllPhotos(backend, userId);
  return { rows: counts.reduce((sum, count) => sum + count, 0), files };
}

/** Other tabs of this device hear of a wipe too, and must not delete the records that it keeps. */
export function isCloudWipedHere(): boolean {
  return readStored(WIPE_KEY) !== null;
}

export function forgetCloudWipe(): void {
  removeStored(WIPE_KEY);
}

/**
 * Makes the cloud hold what this device holds. Records of the cloud alone are deleted on every
 * device; local ones become newer than what they replace, so that no device brings that back.
 */
export async function replaceCloudData(userId: string): Promise<void> {
  const backend = await openBackend();
  if (!backend) return;
  const waiting = await db.syncQueue.toArray();
  const { tombstones, ok } = await fetchAllTombstones(backend, userId);
  if (!ok) throw new Error('Die gelöschten Einträge konnten nicht gelesen werden.');
  const deletions = byTable(tombstones);
  let removedPhotos: Photo[] = [];
  for (const table of SYNCED_TABLES) {
    const removed = await replaceTable(backend, table, userId, deletions.get(table) ?? new Map());
    if (table === 'photos') removedPhotos = removed as Photo[];
  }
  await uploadAllToCloud(userId);
  // What waited is in the cloud now, or replaced.
  await dropSettled(waiting);
  await removeUnusedFiles(backend, removedPhotos);
}

/** Answers the records that it deleted in the cloud. */
async function replaceTable(
  backend: BackendClient,
  table: string,
  userId: string,
  tombstones: Tombstones,
): Promise<SyncedRecord[]> {
  const replaced = new Map<string, SyncedRecord>();
  for await (const rows of cloudPages(backend, table, userId)) {
    if (!rows) throw new Error(`Der Cloud-Stand von ${table} konnte nicht gelesen werden.`);
    for (const { id, data } of rows) replaced.set(id, data ?? { id });
  }

  const time = now();
  const name = localTableFor(table) as RecordTableName;
  await db.transaction('rw', db.table(name), async () => {
    const renewed: SyncedRecord[] = [];
    for (const record of await sentRecords(table)) {
      const { id } = record;
      const copy = replaced.get(id);
      replaced.delete(id);
      if (sameContent(copy, stripDeckSchoolYear(table, record))) continue;
      const replacedAt = Math.max(copy?.updatedAt ?? 0, tombstones.get(id) ?? 0);
      renewed.push({ ...record, updatedAt: Math.max(time, replacedAt + 1) });
    }
    await putUnstamped(name, renewed as never[]);
  });

  const removed = [...replaced.values()].map(({ id, updatedAt = 0 }) => ({
    id,
    deletedAt: Math.max(time, updatedAt + 1),
  }));
  await deleteRows(backend, table, removed);
  await writeTombstones(backend, table, removed, userId);
  return [...replaced.values()];
}

async function uploadTable(backend: BackendClient, table: string, userId: string): Promise<void> {
  const rows = (await sentRecords(table)).map((record) =>
    buildCloudRow(table, record.id, userId, record),
  );
  for (const batch of inBatches(rows, ROWS_PER_REQUEST)) {
    await backend.from(table).upsert(batch).throwOnError();
  }
}

/** The local records that the cloud may know. */
async function sentRecords(table: string): Promise<SyncedRecord[]> {
  const name = localTableFor(table) as RecordTableName;
  const records: SyncedRecord[] = await db.table(name).toArray();
  return records.filter((record) => table !== 'photos' || !isDevicePhoto(record));
}

/** Removes the pictures of deleted photos, unless a photo of this device shows the same. */
async function removeUnusedFiles(backend: BackendClient, deleted: Photo[]): Promise<void> {
  const used = new Set((await db.photos.toArray()).map(({ storagePath }) => storagePath));
  const paths = deleted.flatMap(({ storagePath }) => storagePath ?? []);
  const unused = paths.filter((path) => !used.has(path));
  for (const batch of inBatches(unused, ROWS_PER_REQUEST)) {
    const { error } = await backend.storage.from(PHOTO_BUCKET).remove(batch);
    if (error) console.warn('Storage-Cleanup fehlgeschlagen (nicht kritisch):', error);
  }
}

/** Answers how many there were; without the photos the rows are gone all the same. */
async function removeAllPhotos(backend: BackendClient, userId: string): Promise<number> {
  const bucket = backend.storage.from(PHOTO_BUCKET);
  let count = 0;
  while (true) {
    const { data: files, error } = await bucket.list(userId, { limit: ROWS_PER_PAGE });
    const paths = files?.map(({ name }) => `${userId}/${name}`) ?? [];
    const removal = paths.length > 0 ? await bucket.remove(paths) : null;
    const cause = error ?? removal?.error;
    if (cause) console.warn('Storage-Cleanup fehlgeschlagen (nicht kritisch):', cause);
    const removed = removal?.data?.length ?? 0;
    count += removed;
    if (removed === 0 || paths.length < ROWS_PER_PAGE) return count;
  }
}
