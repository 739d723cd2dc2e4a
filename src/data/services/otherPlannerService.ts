import type { Collection } from 'dexie';
import { type BackendClient, SESSION_KEY } from '../clients/backend.ts';
import { db } from '../clients/database.ts';
import { clearLocalDatabase } from '../demo/demoModeService.ts';
import { markAppUser } from '../device/appUser.ts';
import { cleanUpDevice } from '../device/deviceCleanup.ts';
import { removeStored, storedKeys } from '../device/deviceStorage.ts';
import {
  hasUnsentRecords,
  noteReturning,
  noteUnsentRecords,
  plannerOwner,
} from '../device/plannerOwner.ts';
import { hasUncheckedImport } from '../device/uncheckedImport.ts';
import type { Photo } from '../model/records.ts';
import { RECORD_TABLE_NAMES, RECORD_TABLES } from '../model/recordTables.ts';
import { isDevicePhoto } from '../sync/cloudRows.ts';
import { holdChanges } from '../sync/heldChanges.ts';
import { UNSENT_HOMEWORK_KEY } from './homeworkOutboxService.ts';
import { clearDevicePhotos } from './photoService.ts';

/** Whether this device has a planner, even one without entries. */
export async function holdsPlanner(): Promise<boolean> {
  return (await db.schoolYears.count()) > 0 || Boolean((await db.settings.get('app'))?.onboarded);
}

/**
 * Returns whose planner this is, for an account that signs in on this device. The owner may have
 * emptied or deleted the former account since: what that account lacks counts as not uploaded, and
 * without the account the planner is nobody's.
 */
export async function confirmOwner(backend: BackendClient, userId: string): Promise<string | null> {
  const owner = plannerOwner();
  if (!owner || owner === userId) return owner;
  const request = { p_user_id: owner, p_ids: await sentIds() };
  const { data } = await backend.rpc('account_has_records', request).throwOnError();
  const isComplete: boolean | null = data;
  if (isComplete === false) {
    noteUnsentRecords(true);
    noteReturning(owner);
  }
  return isComplete === null ? null : owner;
}

/** What exists only on this device, when its planner is about to be removed. */
export interface DeviceOnly {
  /** Changes that the account has not received yet; they are kept until it signs in here again. */
  hasUnsent: boolean;
  /** Photos whose pictures are stored nowhere else; they would be lost. */
  hasPhotos: boolean;
}

export async function deviceOnly(): Promise<DeviceOnly> {
  const [changes, photos] = await Promise.all([
    db.syncQueue.count(),
    db.photos.filter(isDevicePhoto).count(),
  ]);
  const hasUnsent = changes > 0 || hasUnsentRecords() || hasUncheckedImport();
  return { hasUnsent, hasPhotos: photos > 0 };
}

/** Photos whose pictures are stored only in the cloud. */
export function cloudPhotos(): Collection<Photo> {
  return db.photos.filter(({ storagePath, localPath, dataUrl }) =>
    Boolean(storagePath && !localPath && !dataUrl),
  );
}

/** Photos whose pictures are in the cloud, where only another account can read them. */
export function photosOutOfReach(userId: string): Collection<Photo> {
  return cloudPhotos().and(({ storagePath }) => !storagePath?.startsWith(`${userId}/`));
}

/** The ids of all records that the owner's account should contain. */
async function sentIds(): Promise<string[]> {
  const [waiting, devicePhotos, ...ids] = await Promise.all([
    db.syncQueue.toArray(),
    db.photos.filter(isDevicePhoto).primaryKeys(),
    ...RECORD_TABLE_NAMES.filter((name) => RECORD_TABLES[name].cloud).map((name) =>
      db.table<unknown, string>(name).toCollection().primaryKeys(),
    ),
  ]);
  const unsent = new Set([...waiting.map(({ rowId }) => rowId), ...devicePhotos]);
  return ids.flat().filter((id) => !unsent.has(id));
}

/**
 * Removes the planner and everything stored about its pupil; the login stays. Changes that the
 * account or classmates have not received stay on the device until the pupil signs in again.
 */
export async function removePlannerFromDevice(): Promise<void> {
  // Removes reminders and the like. This may take a while, so it comes first: if the page is closed
  // meanwhile, the planner is still complete.
  await cleanUpDevice();
  const owner = plannerOwner();
  if (owner) await holdChanges(owner);
  await clearLocalDatabase();
  await clearDevicePhotos().catch((error) => console.warn('clearDevicePhotos error:', error));
  for (const key of storedKeys()) {
    const isKept = key.startsWith(SESSION_KEY) || key.startsWith(UNSENT_HOMEWORK_KEY);
    if (!isKept) removeStored(key);
  }
  markAppUser(true);
}
