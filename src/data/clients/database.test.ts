import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { setClock } from '../base/clock.ts';
import type { Task } from '../model/records.ts';
import { db, putUnstamped, repairDatabase } from './database.ts';

const NOW = Date.parse('2026-09-14T10:00:00Z');

function buildTask(fields: Partial<Task> = {}): Task {
  const required = { id: 'homework', title: 'Vokabeln', kind: 'hausaufgabe', priority: 2 } as const;
  return { ...required, done: false, createdAt: 1, ...fields };
}

beforeEach(() => setClock(NOW));

afterEach(async () => {
  setClock(null);
  await db.delete({ disableAutoOpen: false });
});

test.each<[rule: string, write: () => Promise<unknown>, updatedAt: number]>([
  ['a partial update is stamped', () => db.tasks.update('homework', { done: true }), NOW],
  ['an explicit stamp is kept', () => db.tasks.update('homework', { done: true, updatedAt: 5 }), 5],
  ['an empty update changes nothing', () => db.tasks.update('homework', {}), 5],
  ['a changed record is stamped', () => db.tasks.put(buildTask({ done: true, updatedAt: 5 })), NOW],
  ['a record without stamp gets one', () => db.tasks.put(buildTask()), NOW],
  ['an unchanged record keeps its stamp', () => db.tasks.put(buildTask({ updatedAt: 5 })), 5],
  ['a newer stamp is kept', () => db.tasks.put(buildTask({ done: true, updatedAt: 7 })), 7],
  [
    'a record from another device keeps its stamp',
    () => putUnstamped('tasks', [buildTask({ done: true, updatedAt: 5 })]),
    5,
  ],
  [
    'inside a transaction, a record from another device keeps its stamp',
    () =>
      db.transaction('rw', db.tasks, async () => {
        await db.tasks.get('homework');
        await putUnstamped('tasks', [buildTask({ done: true, updatedAt: 5 })]);
      }),
    5,
  ],
])('updatedAt: %s', async (_rule, write, updatedAt) => {
  await db.tasks.add(buildTask({ updatedAt: 5 }));
  await write();
  expect((await db.tasks.get('homework'))?.updatedAt).toBe(updatedAt);
});

test('updatedAt: a new record is stamped, a cached holiday is not', async () => {
  await db.tasks.add(buildTask());
  await db.holidays.add({ id: 'a', cacheKey: 'CH:2026', name: '', startDate: '', endDate: '' });

  expect((await db.tasks.get('homework'))?.updatedAt).toBe(NOW);
  expect(await db.holidays.get('a')).not.toHaveProperty('updatedAt');
});

test('updatedAt: a change is newer than the copy it replaces, whatever the clock says', async () => {
  await db.tasks.add(buildTask({ updatedAt: NOW + 60_000 }));
  await db.tasks.update('homework', { done: true });
  expect((await db.tasks.get('homework'))?.updatedAt).toBeGreaterThan(NOW + 60_000);
});

test('updatedAt: if two devices change a record that is newer than their clocks, the times differ', async () => {
  vi.spyOn(Math, 'random').mockReturnValueOnce(0.2).mockReturnValueOnce(0.7);
  const stamps: (number | undefined)[] = [];
  for (const title of ['Seite 1', 'Seite 2']) {
    await putUnstamped('tasks', [buildTask({ updatedAt: NOW + 60_000 })]);
    await db.tasks.update('homework', { title });
    stamps.push((await db.tasks.get('homework'))?.updatedAt);
  }
  expect(stamps[0]).not.toBe(stamps[1]);
});

test('update: setting a field to undefined removes it', async () => {
  await db.tasks.add(buildTask({ doneAt: 3 }));
  await db.tasks.update('homework', { doneAt: undefined });
  expect(await db.tasks.get('homework')).not.toHaveProperty('doneAt');
});

test('repairDatabase reopens a broken connection', async () => {
  await db.tasks.add(buildTask());
  vi.spyOn(db.settings, 'get').mockRejectedValueOnce(new Error('connection lost'));

  expect(await repairDatabase()).toBe(true);
  expect(await db.tasks.count()).toBe(1);
});
