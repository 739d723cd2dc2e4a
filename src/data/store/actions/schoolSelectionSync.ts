import { sameContent } from '../../base/sameContent.ts';
import { db } from '../../clients/database.ts';
import { activeTermOverride, saveActiveTermOverride } from '../../device/activeTermStorage.ts';
import type { SchoolYear, Term } from '../../model/records.ts';
import {
  type SchoolSelection,
  syncSelectedSchoolPeriod,
} from '../../services/schoolPeriodService.ts';
import { currentUpperTerm } from '../../services/schoolYearService.ts';
import { queueWrites } from '../../sync/syncQueue.ts';
import type { AppData, GetState } from '../core/types.ts';

/** Agrees with the account on the active year and period, and shows them. */
export async function syncSchoolSelection(get: GetState, stamp?: number): Promise<void> {
  const { authUser, schoolYears, schoolPeriods, settings, schoolFinished } = get();
  const { activeSchoolYearId, activeSchoolPeriodId } = get();
  const activeYear = schoolYears.find(({ id }) => id === activeSchoolYearId);
  // A year that is shown but no longer marked is being left; that change tells the account itself.
  if (!authUser || !activeYear?.active || !activeSchoolPeriodId) return;

  const sentChoice = choiceOf(get());
  const selection = await syncSelectedSchoolPeriod(
    schoolYears,
    schoolPeriods,
    activeYear.id,
    activeSchoolPeriodId,
    schoolFinished,
    stamp ?? settings?.schoolSelectionUpdatedAt ?? activeYear.updatedAt,
  );
  // What the pupil chose while the answer was on its way is newer than the answer.
  const isCurrent = sameContent(choiceOf(get()), sentChoice);
  const hasChanged = isCurrent && (await adoptSelection(selection, get));
  if (hasChanged || !sameContent(selection.periods, schoolPeriods)) await get().load();
}

function choiceOf({ schoolYears, activeTerm, schoolFinished }: AppData) {
  return { yearId: schoolYears.find(({ active }) => active)?.id, activeTerm, schoolFinished };
}

/** Answers whether anything is different now. */
async function adoptSelection(selection: SchoolSelection, get: GetState): Promise<boolean> {
  const hasOtherYear = await activateYear(selection.selectedYearId, get);
  const hasOtherTerm = await chooseTermOf(selection, get);
  const hasOtherSettings = await noteSelection(selection);
  return hasOtherYear || hasOtherTerm || hasOtherSettings;
}

/** Marks the year as the one active year; answers whether another one was. */
async function activateYear(yearId: string, get: GetState): Promise<boolean> {
  const changed = await db.transaction('rw', db.schoolYears, db.syncQueue, async () => {
    const years = await db.schoolYears.toArray();
    if (!years.some(({ id }) => id === yearId)) return [];
    const others = years.filter(({ id, active }) => active !== (id === yearId));
    await db.schoolYears.bulkPut(others.map((year) => ({ ...year, active: year.id === yearId })));
    const stored = await db.schoolYears.bulkGet(others.map(({ id }) => id));
    await queueWrites({ schoolYears: stored as SchoolYear[] });
    return stored;
  });
  if (changed.length > 0) void get().sendChanges();
  return changed.length > 0;
}

/** Shows a half-year of the period that the account names; answers whether that is another one. */
async function chooseTermOf(selection: SchoolSelection, get: GetState): Promise<boolean> {
  const { schoolYears, settings } = get();
  const { periods, selectedYearId, selectedPeriodId } = selection;
  const year = schoolYears.find(({ id }) => id === selectedYearId);
  const period = periods.find(({ id }) => id === selectedPeriodId);
  if (!year?.oberstufe || !period) return false;

  const derived = await currentUpperTerm(year, settings, periods, true);
  const current = activeTermOverride(year.id, derived);
  const isSecondYear = period.kind === 'upper-13';
  if (isSecondYear === current >= 3) return false;
  const term: Term = isSecondYear ? 3 : 1;
  saveActiveTermOverride(year.id, term, derived);
  return true;
}

/** Answers whether the settings are different now. */
async function noteSelection({ schoolFinished, updatedAt }: SchoolSelection): Promise<boolean> {
  return db.transaction('rw', db.settings, async () => {
    const settings = await db.settings.get('app');
    if (!settings) return false;
    const noted = { ...settings, schoolFinished, schoolSelectionUpdatedAt: updatedAt };
    if (sameContent(noted, settings)) return false;
    await db.settings.put(noted);
    return true;
  });
}
