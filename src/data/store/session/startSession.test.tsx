import { expect, test, vi } from 'vitest';
import { buildSubject } from '#/testing/buildRecords.ts';
import { startWithYear } from '#/testing/testStore.ts';
import { useAppStore } from '../store.ts';

test('homework from others is read again for another school year and after a sign-out', async () => {
  await startWithYear();
  const refreshFriendTasks = vi.fn(async () => {});
  useAppStore.setState({ authUser: { id: 'mia' }, refreshFriendTasks });
  await useAppStore.getState().setSettings({ customHue: 7 });
  expect(refreshFriendTasks).not.toHaveBeenCalled();

  await useAppStore.getState().addSchoolYear({ name: '2027/28', startDate: Date.now() });
  expect(refreshFriendTasks).toHaveBeenCalledOnce();
  useAppStore.setState({ authUser: null });
  expect(refreshFriendTasks).toHaveBeenCalledTimes(2);
});

test('a tab loads again when the pupil returns after another tab has written', async () => {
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
  // A write of this tab in between must not hide that of the other tab.
  await useAppStore.getState().setSettings({ customHue: 7 });
  document.dispatchEvent(new Event('visibilitychange'));
  await expect.poll(() => useAppStore.getState().subjects).toEqual([]);
});
