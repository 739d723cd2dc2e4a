import { type BackendClient, SESSION_KEY } from '../clients/backend.ts';
import { db } from '../clients/database.ts';
import { clearLocalDatabase } from '../demo/demoModeService.ts';
import { markAppUser } from '../device/appUser.ts';
import { cleanUpDevice } from '../device/deviceCleanup.ts';
import { removeStored, storedKeys } from '../device/deviceStorage.ts';
import { hasUnsentRecords, plannerOwner } from '../device/plannerOwner.ts';
import { hasUncheckedImport } from '../device/uncheckedImport.ts';
import { readSettingsRow } from '../sync/cloudRead.ts';
import { isDevicePhoto } from '../sync/cloudRows.ts';
import { clearDevicePhotos } from './photoService.ts';

/** Whether this device holds a planner that belongs to another account than this one. */
export async function holdsOtherPlanner(userId: string): Promise<boolean> {
  const owner = plannerOwner();
  if (owner === null || owner === userId) return false;
  return (await db.schoolYears.count()) > 0 || Boolean((await db.settings.get('app'))?.onboarded);
}

/** Throws when the backend cannot be asked. */
export async function accountHasPlanner(backend: BackendClient, userId: string): Promise<boolean> {
  const [years, settings] = await Promise.all([
    backend.from('school_years').select('id').eq('user_id', userId).limit(1).throwOnError(),
    readSettingsRow(backend, userId),
  ]);
  if (settings.error) throw settings.error;
  return years.data.length > 0 || Boolean(settings.data?.data.onboarded);
}

/** Whether some of the planner exists on this device alone. */
export async function holdsUnsentRecords(): Promise<boolean> {
  if (hasUnsentRecords() || hasUncheckedImport()) return true;
  const counts = [
    db.syncQueue.filter(({ op }) => op === 'upsert').count(),
    db.photos.filter(isDevicePhoto).count(),
  ];
  return (await Promise.all(counts)).some((count) => count > 0);
}

/** Removes the planner and all that the device has noted about its pupil; the login stays. */
export async function removePlannerFromDevice(): Promise<void> {
  await cleanUpDevice();
  await clearLocalDatabase();
  await clearDevicePhotos().catch((error) => console.warn('clearDevicePhotos error:', error));
  for (const key of storedKeys()) if (!key.startsWith(SESSION_KEY)) removeStored(key);
  markAppUser(true);
}
