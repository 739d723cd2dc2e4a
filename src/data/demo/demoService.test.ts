import { beforeEach, expect, test, vi } from 'vitest';
import { buildGrade, buildSubject } from '#/testing/buildRecords.ts';
import { now } from '../base/clock.ts';
import { db } from '../clients/database.ts';
import { clearLocalDatabase, isDemoModeStarted, resetDemoData } from './demoModeService.ts';
import { loadDemoData, loadUpperSchoolDemo, YEAR_IN_USE } from './demoService.ts';

const DAY_MS = 24 * 60 * 60 * 1000;

beforeEach(() => db.delete({ disableAutoOpen: false }));

test('the demo fills an empty device with a running school year', async () => {
  await loadDemoData({ asDemoMode: false });
  const [year] = await db.schoolYears.toArray();
  expect(year).toMatchObject({ active: true, cohort: year.name });
  expect(await db.schoolPeriods.toArray()).toMatchObject([{ kind: 'regular' }]);
  expect(await db.subjects.count()).toBe(12);
  expect(await db.tasks.count()).toBe(11);
  expect(await db.focusSessions.count()).toBe(5);
  expect(await db.settings.get('app')).toMatchObject({ onboarded: true, demo: false });

  for (const grade of await db.grades.toArray()) {
    const daysAhead = (grade.date - now()) / DAY_MS;
    if (grade.isPending) expect(daysAhead).toSatisfy((days: number) => days > 6 && days < 21);
    else expect(daysAhead).toBeLessThan(0);
  }
});

test('the Klassenarbeiten of each subject are numbered one after another', async () => {
  await loadDemoData({ asDemoMode: false });
  const written = await db.grades
    .filter(({ kind, isPending }) => kind === 'schulaufgabe' && !isPending)
    .toArray();
  for (const exams of Map.groupBy(written, ({ subjectId }) => subjectId).values()) {
    const titles = exams.sort((a, b) => a.date - b.date).map(({ title }) => title);
    expect(titles).toEqual(titles.map((_, index) => `${index + 1}. Klassenarbeit`));
  }
});

test('the demo replaces only the records of the active school year', async () => {
  const years = { name: '', startDate: 1, createdAt: 1 };
  await db.schoolYears.bulkAdd([
    { ...years, id: 'old', active: false },
    { ...years, id: 'now', active: true, name: 'Mein Jahr' },
  ]);
  await db.subjects.bulkAdd([
    buildSubject({ id: 'kept', schoolYearId: 'old' }),
    buildSubject({ id: 'replaced', schoolYearId: 'now' }),
  ]);
  await db.grades.add(buildGrade({ id: 'kept', schoolYearId: 'old' }));
  await loadDemoData({ asDemoMode: false });

  expect((await db.schoolYears.get('now'))?.name).toBe('Mein Jahr');
  expect(await db.subjects.get('kept')).toBeDefined();
  expect(await db.grades.get('kept')).toBeDefined();
  expect(await db.subjects.get('replaced')).toBeUndefined();
});

test.each(['grades', 'tasks', 'lessons', 'absences', 'focusSessions', 'subjectNotes'])(
  'sample data never replaces a school year with %s of the pupil',
  async (table) => {
    const years = { name: '', startDate: 1, createdAt: 1 };
    await db.schoolYears.add({ ...years, id: 'now', active: true });
    await db.subjects.add(buildSubject({ id: 'own', schoolYearId: 'now' }));
    await db.table(table).add({ id: 'a', schoolYearId: 'now', subjectId: 'own' });
    await expect(loadDemoData({ asDemoMode: false })).rejects.toThrow(YEAR_IN_USE);
    await expect(loadUpperSchoolDemo({ asDemoMode: false })).rejects.toThrow(YEAR_IN_USE);
    expect(await db.subjects.count()).toBe(1);
  },
);

test('the upper-school demo has four half-years; the other demo turns the year back into an ordinary one', async () => {
  await loadUpperSchoolDemo({ asDemoMode: false });
  const grades = await db.grades.toArray();
  expect(grades).toHaveLength(11 * 4 * 3);
  expect(grades.every(({ value }) => value >= 0 && value <= 15)).toBe(true);
  const [upperYear] = await db.schoolYears.toArray();
  expect(upperYear.oberstufe).toBe(true);
  expect(Object.values(upperYear.abitur?.examPoints ?? {})).toEqual([10, 9, 12, 11, 10]);
  expect(await db.schoolPeriods.count()).toBe(2);
  const latinTest = await db.tasks.filter(({ title }) => title === 'Vokabeltest Latein').first();
  expect(latinTest).not.toHaveProperty('subjectId');

  await db.settings.update('app', { demo: true });
  await loadDemoData({ asDemoMode: false });
  const [lowerYear] = await db.schoolYears.toArray();
  expect(lowerYear).not.toHaveProperty('oberstufe');
  expect(lowerYear).not.toHaveProperty('abitur');
});

test('a visitor can start the demo again, but not on a device that has records of a pupil', async () => {
  vi.stubGlobal('fetch', async () => Response.json([]));
  await loadDemoData({ asDemoMode: true });
  await loadDemoData({ asDemoMode: true });
  expect(isDemoModeStarted()).toBe(true);

  await resetDemoData();
  await db.subjects.add(buildSubject({ id: 'own' }));
  await expect(loadDemoData({ asDemoMode: true })).rejects.toThrow('eigene Daten');
  expect(await db.subjects.toArray()).toMatchObject([{ id: 'own' }]);
  expect(isDemoModeStarted()).toBe(false);
});

test('when loading the demo fails, the stored records stay unchanged', async () => {
  await db.subjects.add(buildSubject({ id: 'kept' }));
  vi.spyOn(db.settings, 'put').mockRejectedValueOnce(new Error('disk full'));
  await expect(loadDemoData({ asDemoMode: false })).rejects.toThrow('disk full');
  expect(await db.subjects.toArray()).toMatchObject([{ id: 'kept' }]);
});

test('clearLocalDatabase empties every table', async () => {
  await loadDemoData({ asDemoMode: false });
  await db.lessonChanges.add({ id: 'x', lessonId: 'y', date: 1, kind: 'entfall' });
  await db.syncQueue.add({ key: 'a|b', table: 'a', rowId: 'b', op: 'delete', queuedAt: 1 });
  await clearLocalDatabase();
  const counts = await Promise.all(db.tables.map((table) => table.count()));
  expect(counts).toEqual(Array(20).fill(0));
});
