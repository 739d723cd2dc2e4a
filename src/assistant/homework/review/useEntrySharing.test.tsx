import { renderHook } from '@testing-library/react';
import { beforeEach, expect, test } from 'vitest';
import type { Task } from '#/data/model/records.ts';
import { useAppStore } from '#/data/store/store.ts';
import { buildSubject, buildTask } from '#/testing/buildRecords.ts';
import { startWithYear } from '#/testing/testStore.ts';
import { useEntrySharing } from './useEntrySharing.ts';

const maths = buildSubject({ schoolYearId: 'year' });

beforeEach(async () => {
  await startWithYear();
  const loadFriends = async () => {};
  const state = { authUser: { id: 'mia' }, subjects: [maths], friendsFailed: true, loadFriends };
  useAppStore.setState(state);
});

test.each<[homework: string, fields: Partial<Task>, isOffered: boolean]>([
  ['private homework', { title: 'Woyzeck lesen' }, true],
  ['a call for help', { title: 'ich kann nicht mehr' }, false],
  ['private homework with a note', { title: 'Woyzeck lesen', description: 'bei Papa' }, false],
  ['shared homework', { title: 'Woyzeck lesen', description: 'bis S. 9', shared: true }, true],
])('one tap changes who reads %s: %j', (_homework, fields, isOffered) => {
  const { result } = renderHook(() => useEntrySharing());
  const sharing = result.current(buildTask({ subjectId: maths.id, ...fields }));
  expect(sharing !== null).toBe(isOffered);
});
