import { now } from '../base/clock.ts';
import { sameContent } from '../base/sameContent.ts';
import { db, putUnstamped } from '../clients/database.ts';
import { forgetPlannerOwner, plannerOwner } from '../device/plannerOwner.ts';
import { noteUncheckedImport } from '../device/uncheckedImport.ts';
import { normalizeSettings } from '../model/normalizeSettings.ts';
import type { SchoolYear } from '../model/records.ts';
import { RECORD_TABLE_NAMES } from '../model/recordTables.ts';
import type { AppSettings } from '../model/settings.ts';
import { pushedAtOf } from '../sync/cloudRead.ts';
import { holdChanges } from '../sync/heldChanges.ts';
import { queueSettings, queueWrites } from '../sync/syncQueue.ts';
import { renewIds } from './foreignIdService.ts';
import { photosOutOfReach } from './otherPlannerService.ts';
import type { AccountPlanner, PlannerContents } from './plannerContentsService.ts';
import { deletePersonalSchoolYear } from './schoolPeriodService.ts';

// Prepares a device for an account that has a planner of its own. The sync that follows then brings
// both to the same state.

const TABLES = [db.schoolYears, db.settings, db.syncQueue];

/** Larger than the 1 ms by which a repair on another device advances the stamp of a year. */
const LEAD_MS = 1000;

/** Keeps the planner of this device and its settings. */
export async function continueDevicePlanner(account: AccountPlanner): Promise<void> {
  const isKept = account.holds === 'entries';
  if (!isKept) for (const { id } of account.years) await deletePersonalSchoolYear(id);

  await db.transaction('rw', TABLES, async () => {
    if (isKept) await storeAside(account.years, await leadYears(account.years));

    const received = account.settings?.data;
    const own = await db.settings.get('app');
    // Also tells the account which year is the active one.
    const stamps = { updatedAt: now(), schoolSelectionUpdatedAt: now() };
    const settings = withKindsOf(
      normalizeSettings({ ...received, ...own, ...stamps, demo: false }),
      isKept && received,
    );
    await db.settings.put(settings);
    if (settings.onboarded) await queueSettings(settings, received);
  });
}

/** Keeps the account's planner and its settings. */
export async function continueAccountPlanner(
  account: AccountPlanner,
  device: PlannerContents,
): Promise<void> {
  const isKept = device.holds === 'entries';
  await db.transaction('rw', db.tables, async () => {
    if (isKept) await storeAside(device.years, account.years);
    else await Promise.all(RECORD_TABLE_NAMES.map((name) => db.table(name).clear()));
    // Stored at once: otherwise the next load would activate one of the device's years.
    await putUnstamped('schoolYears', account.years);

    const own = await db.settings.get('app');
    const received = account.settings?.data;
    if (!received) return;
    const updatedAt = pushedAtOf(account.settings);
    const taken = normalizeSettings({ ...received, id: 'app', updatedAt, demo: false });
    const settings = withKindsOf(taken, isKept && own);
    await db.settings.put(settings);
    if (!sameContent(settings, taken)) await queueSettings(settings, taken);
  });
}

/** Moves the planner of another account into this one, for example after a forgotten password. */
export async function takeOverPlanner(account: AccountPlanner, userId: string): Promise<void> {
  const owner = plannerOwner();
  if (owner) await holdChanges(owner);
  // Before the owner is forgotten: if the page is closed now, the next sync continues from here.
  await takeOverRecords(userId);
  forgetPlannerOwner();
  // Renews all ids, so that changes that wait for the former owner can still use the old ones.
  const ids = await Promise.all(
    RECORD_TABLE_NAMES.map((name) => db.table<unknown, string>(name).toCollection().primaryKeys()),
  );
  await renewIds(ids.flat(), userId);
  await continueDevicePlanner(account);
}

/** Makes the next full sync give new ids to records that another account has, too. */
export async function takeOverRecords(userId: string): Promise<void> {
  noteUncheckedImport(true);
  await photosOutOfReach(userId).delete();
}

/**
 * Stamps the years of this device later than those of the account. Otherwise other devices, which
 * receive them one by one, would keep the year that was active there.
 */
async function leadYears(others: SchoolYear[]): Promise<SchoolYear[]> {
  const latest = Math.max(now(), ...others.map(({ updatedAt = 0 }) => updatedAt));
  const years = (await db.schoolYears.toArray()).map((year) => ({
    ...year,
    updatedAt: latest + LEAD_MS,
  }));
  await putUnstamped('schoolYears', years);
  await queueWrites({ schoolYears: years });
  return years;
}

/** Keeps the years of the other planner as inactive ones, with names that no other year has. */
async function storeAside(years: SchoolYear[], others: SchoolYear[]): Promise<void> {
  const names = new Set(others.map(({ name }) => name));
  const aside = years.map((year) => {
    const name = freeName(year.name, names);
    names.add(name);
    const updatedAt = Math.max(now(), (year.updatedAt ?? 0) + 1);
    return { ...year, name, active: false, updatedAt };
  });
  await putUnstamped('schoolYears', aside);
  await queueWrites({ schoolYears: aside });
}

function freeName(name: string, taken: Set<string>): string {
  let free = name;
  for (let number = 2; taken.has(free); number++) free = `${name} (${number}. Planer)`;
  return free;
}

/** Adds the other planner's own grade kinds and categories, which its records still need. */
function withKindsOf(settings: AppSettings, other: AppSettings | false | undefined): AppSettings {
  if (!other) return settings;
  const { gradingConfig, customSubjectCategories } = settings;
  const customKinds = union(gradingConfig.customKinds, other.gradingConfig?.customKinds);
  return {
    ...settings,
    gradingConfig: { ...gradingConfig, customKinds },
    customSubjectCategories: union(customSubjectCategories, other.customSubjectCategories),
  };
}

function union<T extends { id: string }>(list: T[], others: T[] = []): T[] {
  const ids = new Set(list.map(({ id }) => id));
  return [...list, ...others.filter(({ id }) => !ids.has(id))];
}
