import type { Collection } from 'dexie';
import { SESSION_KEY } from '../clients/backend.ts';
import { db } from '../clients/database.ts';
import { clearLocalDatabase } from '../demo/demoModeService.ts';
import { markAppUser } from '../device/appUser.ts';
import { cleanUpDevice } from '../device/deviceCleanup.ts';
import { removeStored, storedKeys } from '../device/deviceStorage.ts';
import { hasUnsentRecords, plannerOwner } from '../device/plannerOwner.ts';
import { hasUncheckedImport } from '../device/uncheckedImport.ts';
import type { Photo } from '../model/records.ts';
import { isDevicePhoto } from '../sync/cloudRows.ts';
import { holdChanges } from '../sync/heldChanges.ts';
import { UNSENT_HOMEWORK_KEY } from './homeworkOutboxService.ts';
import { clearDevicePhotos } from './photoService.ts';

/** Whether this device has a planner, even one without entries. */
export async function holdsPlanner(): Promise<boolean> {
  return (await db.schoolYears.count()) > 0 || Boolean((await db.settings.get('app'))?.onboarded);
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

/** Photos whose pictures are in the cloud, where only another account can read them. */
export function photosOutOfReach(userId: string): Collection<Photo> {
  return db.photos.filter(({ storagePath, localPath, dataUrl }) =>
    Boolean(storagePath && !storagePath.startsWith(`${userId}/`) && !localPath && !dataUrl),
  );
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
