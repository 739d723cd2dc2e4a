import { db } from '../clients/database.ts';
import { ACTIVE_TERM_KEY } from '../device/activeTermStorage.ts';
import { markAppUser } from '../device/appUser.ts';
import { readStored, removeStored, writeStored } from '../device/deviceStorage.ts';
import { forgetPlannerOwner } from '../device/plannerOwner.ts';
import { forgetStoredTheme } from '../device/storedTheme.ts';

const DEMO_MODE_KEY = 'pultino:demo_mode_started';

/** Thrown when the demo would replace a pupil's own records. */
export class OwnRecordsError extends Error {
  override message = 'Auf diesem Gerät liegen schon eigene Daten. Die Demo würde sie ersetzen.';
}

/** A demo runs only while this flag and `settings.demo` are both set: either can be left over. */
export function isDemoModeStarted(): boolean {
  return readStored(DEMO_MODE_KEY) === '1';
}

export function setDemoModeFlag(): void {
  writeStored(DEMO_MODE_KEY, '1');
}

export function clearDemoModeFlag(): void {
  removeStored(DEMO_MODE_KEY);
}

/** Ends the demo and opens the page that a new visitor sees. */
export async function exitDemoMode(): Promise<void> {
  await resetDemoData();
  markAppUser(false);
  location.assign('/');
}

/** Removes the demo data, so that it is never uploaded to an account. */
export async function resetDemoData(): Promise<void> {
  await clearLocalDatabase();
  clearDemoModeFlag();
  removeStored(ACTIVE_TERM_KEY);
}

/** Deletes every record on this device, including changes that have not been uploaded yet. */
export async function clearLocalDatabase(): Promise<void> {
  await db.transaction('rw', db.tables, async () => {
    await Promise.all(db.tables.map((table) => table.clear()));
    // In the transaction, so that a running pull stores nothing in between.
    forgetPlannerOwner();
  });
  forgetStoredTheme();
}
