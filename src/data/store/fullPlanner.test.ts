import { expect, test } from 'vitest';
import { restart } from '#/testing/testStore.ts';
import { fullPupil } from '../../../scripts/fullPupil.ts';
import { db } from '../clients/database.ts';
import { useAppStore } from './store.ts';

test('a planner with eight school years loads completely, and its records stay unchanged', async () => {
  const pupil = fullPupil(new Date(2026, 11, 1).getTime());
  for (const [table, records] of Object.entries(pupil)) await db.table(table).bulkPut(records);
  await restart();

  const { tasks, allYearGrades, flashcards, allFocusSessions, loadFailed } = useAppStore.getState();
  expect(loadFailed).toBe(false);
  expect([flashcards, allFocusSessions].map(({ length }) => length)).toEqual([10_000, 4000]);
  const active = pupil.schoolYears.find((year) => year.active)?.id;
  const ofYear = <T extends { schoolYearId?: string }>(records: T[]) =>
    records.filter(({ schoolYearId }) => schoolYearId === active).length;
  expect([tasks.length, allYearGrades.length]).toEqual([ofYear(pupil.tasks), ofYear(pupil.grades)]);
  for (const [table, records] of Object.entries(pupil)) {
    expect(await db.table(table).count(), table).toBe(records.length);
    if (table !== 'settings') expect(await db.table(table).get(records[0].id)).toEqual(records[0]);
  }
});
