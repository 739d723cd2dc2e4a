import { act, renderHook } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { useAppStore } from '#/data/store/store.ts';
import { startWithYear } from '#/testing/testStore.ts';
import { useFriendLists } from './useFriendLists.ts';

test('a name that was entered while the profile was being read reaches the profile', async () => {
  await startWithYear();
  await useAppStore.getState().setSettings({ name: 'Lena' });
  const loadFriends = vi.fn(async () => {});
  useAppStore.setState({ authUser: { id: 'lena' }, myProfile: null, loadFriends });
  renderHook(useFriendLists);
  expect(loadFriends).not.toHaveBeenCalled();

  const profile = { userId: 'lena', friendCode: 'ABCDEF' };
  act(() => useAppStore.setState({ myProfile: { ...profile, displayName: 'Anonym' } }));
  expect(loadFriends).toHaveBeenCalledOnce();
});
