import { expect, test, vi } from 'vitest';
import { buildSubject } from '#/testing/buildRecords.ts';
import { startWithYear } from '#/testing/testStore.ts';
import { useAppStore } from '../store.ts';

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
  // A write of its own in the background does not hide the other one.
  await useAppStore.getState().setSettings({ customHue: 7 });
  document.dispatchEvent(new Event('visibilitychange'));
  await expect.poll(() => useAppStore.getState().subjects).toEqual([]);
});
