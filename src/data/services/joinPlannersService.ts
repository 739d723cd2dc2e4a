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
import { joinedLists } from '../sync/settingKeys.ts';
import { queueSettings, queueWrites } from '../sync/syncQueue.ts';
import { renewIds } from './foreignIdService.ts';
import { photosOutOfReach } from './otherPlannerService.ts';
import type { AccountPlanner, PlannerContents } from './plannerContentsService.ts';
import { deletePersonalSchoolYear } from './schoolPeriodService.ts';

// Joins the planner of a device with that of an account. Except for deleting years without entries
// from the account, this file only changes what is on the device; the next sync does the rest.

const TABLES = [db.schoolYears, db.settings, db.syncQueue];

/**
 * By how much `leadYears` dates this device's years later than the account's. Another device may
 * receive the account's years, now inactive, first. It then activates one of them again, which makes
 * the change time of that year 1 ms later. This device's years must be newer even then.
 */
const LEAD_MS = 1000;

/** Keeps this device's planner and settings. The account's years become inactive or are deleted. */
export async function continueDevicePlanner(account: AccountPlanner): Promise<void> {
  const isKept = account.holds === 'entries';
  if (!isKept) for (const { id } of account.years) await deletePersonalSchoolYear(id);

  await db.transaction('rw', TABLES, async () => {
    if (isKept) await storeAside(account.years, await leadYears(account.years));

    const received = account.settings?.data;
    const own = await db.settings.get('app');
    // With new times, the settings and the active year of this device replace those of the account.
    const stamps = { updatedAt: now(), schoolSelectionUpdatedAt: now() };
    const settings = withPartsOf(
      normalizeSettings({ ...received, ...own, ...stamps, demo: false }),
      isKept && received,
    );
    await db.settings.put(settings);
    if (settings.onboarded) await queueSettings(settings, received);
  });
}

/** Keeps the account's planner and settings. The device's years become inactive or are deleted. */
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
    const settings = withPartsOf(taken, isKept && own);
    await db.settings.put(settings);
    if (!sameContent(settings, taken)) await queueSettings(settings, taken);
  });
}

/** Moves the planner of another account into this one: the pupil may have a new account. */
export async function takeOverPlanner(account: AccountPlanner, userId: string): Promise<void> {
  const owner = plannerOwner();
  if (owner) await holdChanges(owner);
  // Runs before the owner is removed, so that the next sync completes the move if the page closes.
  await takeOverRecords(userId);
  forgetPlannerOwner();
  // Renews all ids: unsent changes of the former owner still use the old ones, and the backend
  // allows each id in only one account.
  const ids = await Promise.all(
    RECORD_TABLE_NAMES.map((name) => db.table<unknown, string>(name).toCollection().primaryKeys()),
  );
  await renewIds(ids.flat(), userId);
  await continueDevicePlanner(account);
}

/**
 * Makes the next full sync give new ids to records whose ids belong to another account. Deletes the
 * photos whose pictures only that account can read.
 */
export async function takeOverRecords(userId: string): Promise<void> {
  noteUncheckedImport(true);
  await photosOutOfReach(userId).delete();
}

/**
 * Gives this device's years a later change time than the account's. Other devices receive the years
 * one by one. If two of them are active for a moment, the one with the later change time stays so.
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

/** Stores the school years of the other planner as inactive, with unique names. */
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

/** Adds what belongs to the records of the other planner, such as its custom kinds of grades. */
function withPartsOf(settings: AppSettings, other: AppSettings | false | undefined): AppSettings {
  if (!other) return settings;
  const { gradingConfig, customSubjectCategories } = settings;
  const customKinds = union(gradingConfig.customKinds, other.gradingConfig?.customKinds);
  return {
    ...settings,
    ...joinedLists(settings, other),
    gradingConfig: { ...gradingConfig, customKinds },
    customSubjectCategories: union(customSubjectCategories, other.customSubjectCategories),
  };
}

function union<T extends { id: string }>(list: T[], others: T[] = []): T[] {
  const ids = new Set(list.map(({ id }) => id));
  return [...list, ...others.filter(({ id }) => !ids.has(id))];
}
