import { renderHook } from '@testing-library/react';
import { expect, test } from 'vitest';
import { DEMO_FRIENDS } from '#/data/demo/demoFriends.ts';
import type { AppData } from '#/data/store/core/types.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useIsAwaitingFriends } from './useIsAwaitingFriends.ts';

const ACCOUNT = { id: 'mia', email: 'mia@schule.test' } as AppData['authUser'];
const [myProfile] = DEMO_FRIENDS;

test.each<[moment: string, state: Partial<AppData>, isAwaiting: boolean]>([
  ['the session is being restored', { loginKnown: false }, true],
  ['nobody is signed in', {}, false],
  ['the first sync runs', { authUser: ACCOUNT, liveSync: 'connecting' }, true],
  ['the first sync has failed', { authUser: ACCOUNT, liveSync: 'error' }, false],
  ['the lists load again', { authUser: ACCOUNT, myProfile, friendsLoading: true }, false],
])('whether friends may still come when %s', (_moment, state, isAwaiting) => {
  useAppStore.setState({ ...useAppStore.getInitialState(), loginKnown: true, ...state }, true);
  expect(renderHook(useIsAwaitingFriends).result.current).toBe(isAwaiting);
});
