import { beforeEach, expect, test } from 'vitest';
import { buildSubject } from '#/testing/buildRecords.ts';
import { restart, startWithYear } from '#/testing/testStore.ts';
import { useAppStore } from '../store.ts';

const store = useAppStore.getState;
const times = { mode: 'timer', focusedMs: 1, startedAt: 1, endedAt: 2 } as const;

beforeEach(() => startWithYear());

test('`focusSessions` contains the sessions of the active year, `allFocusSessions` those of all years', async () => {
  const subject = await store().addSubject(buildSubject({ schoolYearId: 'last-year' }));
  const elsewhere = await store().addFocusSession({ ...times, subjectId: subject.id });
  const here = await store().addFocusSession({ ...times, startedAt: 5 });
  expect(store().focusSessions).toEqual([here]);
  expect(store().allFocusSessions).toEqual([here, elsewhere]);
});

test('a change and a deletion of focus sessions are stored', async () => {
  const changed = await store().addFocusSession(times);
  const deleted = await store().addFocusSession(times);
  await store().updateFocusSession(changed.id, { startedAt: 9 });
  await store().deleteFocusSession(deleted.id);
  await restart();
  expect(store().allFocusSessions).toMatchObject([{ id: changed.id, startedAt: 9 }]);
});
