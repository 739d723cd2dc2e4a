import { afterEach, beforeEach, expect, test } from 'vitest';
import { restart, startWithYear } from '#/testing/testStore.ts';
import { now, setClock } from '../../base/clock.ts';
import { db } from '../../clients/database.ts';
import type { Absence } from '../../model/records.ts';
import { useAppStore } from '../store.ts';

const store = useAppStore.getState;

beforeEach(() => startWithYear());
afterEach(() => setClock(null));

function buildAbsence(fields: Partial<Absence> = {}): Omit<Absence, 'id' | 'createdAt'> {
  const day = { startDate: 1, endDate: 1, scope: 'day', missed: [] } as const;
  return { ...day, missed: [], kind: 'krank', status: 'offen', ...fields };
}

test('absences are listed newest first, and can be changed and deleted', async () => {
  const old = await store().addAbsence(buildAbsence());
  const recent = await store().addAbsence(buildAbsence({ startDate: 5, excuseDueDate: 9 }));
  expect(store().absences).toEqual([recent, old]);

  await store().updateAbsence(recent.id, { status: 'entschuldigt', excuseDueDate: undefined });
  await store().deleteAbsence(old.id);
  await restart();
  expect(store().absences).toMatchObject([{ status: 'entschuldigt' }]);
  expect(store().absences[0]).not.toHaveProperty('excuseDueDate');
});

test('a day that is entered twice is stored once, unless the entries differ', async () => {
  const absence = await store().addAbsence(buildAbsence({ excuseDueDate: 9 }));
  expect(await store().addAbsence(buildAbsence({ excuseDueDate: 9 }))).toEqual(absence);
  expect(store().absences).toEqual([absence]);
  await store().addAbsence(buildAbsence({ excuseDueDate: 9, note: 'Arzt' }));
  expect(store().absences).toHaveLength(2);
});

test('the deletion of an absence can be undone', async () => {
  const absence = await store().addAbsence(buildAbsence({ excuseDueDate: 9 }));
  await store().deleteAbsence(absence.id);
  const [entry] = store().undoHistory;
  expect(entry.label).toBe('Fehlzeit gelöscht');

  await store().undoHistoryEntry(entry.id);
  await restart();
  expect(store().absences).toMatchObject([{ id: absence.id, excuseDueDate: 9 }]);
});

test('absences of the upper school belong to the half-year of their first day', async () => {
  setClock(new Date(2027, 1, 16).getTime());
  await startWithYear({ oberstufe: true });
  const startDate = new Date(2027, 0, 12).getTime();
  expect((await store().addAbsence(buildAbsence({ startDate }))).term).toBe(1);

  const { id, term } = await store().addAbsence(buildAbsence({ startDate: now() }));
  expect(term).toBe(2);
  await store().updateAbsence(id, { startDate });
  expect(await db.absences.get(id)).toMatchObject({ startDate, term: 1 });
});

test('the next half-year still lists absences that are not excused yet, but no excused ones', async () => {
  setClock(new Date(2026, 9, 5).getTime());
  await startWithYear({ oberstufe: true });
  const absence = await store().addAbsence(buildAbsence({ excuseDueDate: 9 }));
  await store().addAbsence(buildAbsence({ status: 'entschuldigt' }));
  await store().setActiveTerm(2);
  expect(store().absences).toMatchObject([{ id: absence.id }]);
});
