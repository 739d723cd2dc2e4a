import { beforeEach, expect, test } from 'vitest';
import { buildGrade, buildHoliday, buildSubject } from '#/testing/buildRecords.ts';
import { now, setClock } from '../base/clock.ts';
import { db, putUnstamped } from '../clients/database.ts';
import { claimPlanner } from '../device/plannerOwner.ts';
import type { SchoolYear } from '../model/records.ts';
import { type AppSettings, DEFAULT_SETTINGS } from '../model/settings.ts';
import { buildNewSchoolYear } from '../years/newSchoolYear.ts';
import { deriveSchoolPeriods } from '../years/schoolPeriods.ts';
import { normalizeSchoolYear } from '../years/schoolYears.ts';
import {
  applyNewSchoolYearLocally,
  currentUpperTerm,
  normalizeSchoolYearsOnLoad,
  settlePeriods,
} from './schoolYearService.ts';

const settings: AppSettings = {
  ...DEFAULT_SETTINGS,
  id: 'app',
  region: { country: 'DE', subdivision: 'DE-BY' },
};
const year: SchoolYear = normalizeSchoolYear({
  id: 'year',
  name: '2025/26',
  startDate: new Date(2025, 8, 1).getTime(),
  active: true,
  createdAt: 10,
});
const nextYear = { ...year, id: 'year-2', startDate: new Date(2026, 8, 1).getTime() };

beforeEach(async () => {
  await db.delete({ disableAutoOpen: false });
  setClock(new Date(2026, 2, 2).getTime());
});

async function settle(years: SchoolYear[]) {
  await putUnstamped('schoolYears', years);
  const settled = await normalizeSchoolYearsOnLoad(years, [], [], [], [], settings, true);
  expect(await db.schoolYears.toArray()).toEqual(settled.schoolYears);
  return settled;
}

test('a complete school year stays unchanged, also when it was spent in another state', async () => {
  const elsewhere: SchoolYear = { ...year, region: { country: 'DE', subdivision: 'DE-HE' } };
  const { schoolYears } = await settle([elsewhere]);
  expect(schoolYears[0]).toBe(elsewhere);
});

test.each<[rule: string, years: SchoolYear[], activeId: string]>([
  ['the last changed year', [{ ...year, updatedAt: 11 }, nextYear], 'year'],
  ['the later year if both changed at the same time', [year, nextYear], 'year-2'],
  [
    'the last changed year if none is marked as active',
    [
      { ...year, active: false, updatedAt: 11 },
      { ...nextYear, active: false },
    ],
    'year',
  ],
  [
    'the marked year, even if another changed later',
    [year, { ...nextYear, active: false, updatedAt: 11 }],
    'year',
  ],
])('exactly one year is active: %s', async (_rule, years, activeId) => {
  const { schoolYears, activeSchoolYearId } = await settle(years);
  expect(activeSchoolYearId).toBe(activeId);
  expect(schoolYears.filter(({ active }) => active).map(({ id }) => id)).toEqual([activeId]);
});

test('a repair increases `updatedAt` by 1 ms, so that any real change is newer', async () => {
  const { cohort: _, ...older } = year;
  claimPlanner('mia');
  const { schoolYears } = await settle([older]);
  expect(schoolYears).toEqual([{ ...year, updatedAt: 11 }]);
  // Otherwise, the account would keep the year as it was.
  expect(await db.syncQueue.toArray()).toMatchObject([{ data: { updatedAt: 11 } }]);
});

test('while the account may have other years, repairs are shown, but nothing is stored', async () => {
  claimPlanner('mia');
  const waiting = { ...year, active: false, updatedAt: 11 };
  const subject = buildSubject({ updatedAt: 3 });
  await putUnstamped('schoolYears', [waiting]);
  await putUnstamped('subjects', [subject]);
  const read = async (years: SchoolYear[]) => {
    const subjects = [{ ...subject }];
    const settled = await normalizeSchoolYearsOnLoad(years, subjects, [], [], [], settings, false);
    return [settled.activeSchoolYearId, subjects[0].schoolYearId];
  };
  expect(await read([waiting])).toEqual(['year', 'year']);
  expect(await read([])).toEqual([null, undefined]);
  expect(await db.schoolYears.toArray()).toEqual([waiting]);
  expect(await db.subjects.toArray()).toEqual([subject]);
  expect(await db.syncQueue.count()).toBe(0);
});

test('a repair does not overwrite a year that has changed since it was read', async () => {
  const read = { ...year, archived: undefined };
  await putUnstamped('schoolYears', [{ ...read, name: 'Mein Jahr', updatedAt: 20 }]);
  await normalizeSchoolYearsOnLoad([read], [], [], [], [], settings, true);
  expect(await db.schoolYears.get('year')).toMatchObject({ name: 'Mein Jahr', updatedAt: 20 });
});

test('if there is no school year, records without one get a new year; others keep theirs', async () => {
  const subject = buildSubject({ updatedAt: 3 });
  const grade = buildGrade({ subjectId: subject.id, schoolYearId: 'known', updatedAt: 3 });
  await putUnstamped('subjects', [subject]);
  await putUnstamped('grades', [grade]);

  const settled = await normalizeSchoolYearsOnLoad([], [subject], [grade], [], [], settings, true);
  const [created] = settled.schoolYears;
  expect(created).toMatchObject({ name: '2025/26', cohort: '2025/26', active: true });
  expect(await db.schoolPeriods.toArray()).toMatchObject([{ schoolYearId: created.id }]);
  expect(subject).toMatchObject({ schoolYearId: created.id, updatedAt: 4 });
  expect(await db.subjects.toArray()).toEqual([subject]);
  expect(await db.grades.toArray()).toEqual([{ ...grade, schoolYearId: 'known', updatedAt: 3 }]);
});

test('two tabs that load at the same time create only one year and one period', async () => {
  const subject = buildSubject();
  await db.subjects.add(subject);
  const settleInTab = () =>
    normalizeSchoolYearsOnLoad([], [{ ...subject }], [], [], [], settings, true);
  const [first, second] = await Promise.all([settleInTab(), settleInTab()]);
  expect(second).toEqual(first);
  expect(await db.schoolYears.count()).toBe(1);

  await Promise.all([settlePeriods([year], []), settlePeriods([year], [])]);
  expect(await db.schoolPeriods.where({ schoolYearId: year.id }).count()).toBe(1);
});

test('without records, no school year is created', async () => {
  expect(await settle([])).toEqual({ schoolYears: [], activeSchoolYearId: null });
});

test('the half-year follows the holidays of the pupil’s own state; outside the upper school it is 1', async () => {
  const upperYear = { ...year, oberstufe: true };
  await db.holidays.bulkAdd([
    { ...buildHoliday('Sommerferien', '2026-06-25', '2026-08-05'), cacheKey: 'DE-HE:2026' },
    { ...buildHoliday('Sommerferien', '2026-08-03', '2026-09-14'), cacheKey: 'DE-BY:2026' },
  ]);
  const termOn = (month: number, day: number) =>
    currentUpperTerm(upperYear, settings, new Date(2026, month - 1, day).getTime());
  expect(await termOn(7, 20)).toBe(2);
  expect(await termOn(8, 3)).toBe(3);
  expect(await currentUpperTerm(year, settings)).toBe(1);
});

test('storing a new school year archives the former one and changes nothing else in it', async () => {
  await putUnstamped('schoolYears', [year]);
  await db.schoolPeriods.bulkAdd(deriveSchoolPeriods(year, []));
  const built = buildNewSchoolYear(
    {
      requestId: 'request',
      name: 'Neu',
      startDate: nextYear.startDate,
      region: settings.region,
      system: 'deutschland',
      subjects: [{ name: 'Mathe', color: '#3b82f6', category: 'hauptfach', system: 'deutschland' }],
      lessons: [{ subjectName: 'Mathe', weekday: 1, start: '08:00', end: '08:45' }],
    },
    [year],
    settings,
  );
  // From a device whose clock is ahead.
  const updatedAt = now() + 60_000;
  await db.schoolYears.update('year', { fachrichtung: 'Technik', updatedAt });
  await applyNewSchoolYearLocally(built);

  const stored = await db.schoolYears.get('year');
  expect(stored).toMatchObject({ active: false, archived: true, fachrichtung: 'Technik' });
  expect(stored?.updatedAt).toBeGreaterThan(updatedAt);
  expect(await db.schoolYears.get(built.year.id)).toMatchObject({ name: 'Neu', active: true });
  expect(await db.schoolPeriods.where({ schoolYearId: 'year' }).first()).toMatchObject({
    archived: true,
  });
  const counts = [db.subjects, db.lessons, db.settings].map((table) => table.count());
  expect(await Promise.all(counts)).toEqual([1, 1, 1]);
});
