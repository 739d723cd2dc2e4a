import { expect, test, vi } from 'vitest';
import { buildSubject } from '#/testing/buildRecords.ts';
import { startWithYear, TEST_YEAR } from '#/testing/testStore.ts';
import { db } from '../../clients/database.ts';
import { useAppStore } from '../store.ts';

test('received homework is read again after a change of the school year or a sign-out', async () => {
  await startWithYear();
  const refreshFriendTasks = vi.fn(async () => {});
  useAppStore.setState({ authUser: { id: 'mia' }, refreshFriendTasks });
  await useAppStore.getState().setSettings({ customHue: 7 });
  expect(refreshFriendTasks).not.toHaveBeenCalled();

  await db.schoolYears.add({ ...TEST_YEAR, id: 'next', active: false });
  await useAppStore.getState().setActiveSchoolYear('next');
  expect(refreshFriendTasks).toHaveBeenCalledOnce();
  useAppStore.setState({ authUser: null });
  expect(refreshFriendTasks).toHaveBeenCalledTimes(2);
});

test('returning to a tab loads it again if another tab has changed records', async () => {
  await startWithYear();
  const { addSubject, load } = useAppStore.getState();
  const { id } = await addSubject(buildSubject());
  const loading = vi.fn(load);
  useAppStore.setState({ load: loading });
  document.dispatchEvent(new Event('visibilitychange'));
  expect(loading).not.toHaveBeenCalled();

  vi.resetModules();
  const otherTab = await import('../../clients/database.ts');
  await otherTab.db.subjects.delete(id);
  // A write of this tab in between must not hide the write of the other tab.
  await useAppStore.getState().setSettings({ customHue: 7 });
  document.dispatchEvent(new Event('visibilitychange'));
  await expect.poll(() => useAppStore.getState().subjects).toEqual([]);
});
