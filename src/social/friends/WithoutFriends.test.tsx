import { render } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { DEMO_FRIENDS } from '#/data/demo/demoFriends.ts';
import type { AppData } from '#/data/store/core/types.ts';
import { useAppStore } from '#/data/store/store.ts';
import { WithoutFriends } from './WithoutFriends.tsx';

const ACCOUNT = { id: 'mia', email: 'mia@schule.test' } as AppData['authUser'];
const [myProfile] = DEMO_FRIENDS;
const FAILURE = 'Deine Freunde konnten nicht geladen werden.';

test.each<[moment: string, state: Partial<AppData>, text: string]>([
  ['the session is being restored', { loginKnown: false }, 'Lädt …'],
  ['nobody is signed in', {}, 'Keine Freunde'],
  ['the first sync runs', { authUser: ACCOUNT, liveSync: 'connecting' }, 'Lädt …'],
  ['a start without a network', { authUser: ACCOUNT, friendsFailed: true }, FAILURE],
  ['the lists load again', { authUser: ACCOUNT, myProfile, friendsLoading: true }, 'Keine Freunde'],
])('what is shown in place of friends: %s', (_moment, state, text) => {
  useAppStore.setState({ ...useAppStore.getInitialState(), loginKnown: true, ...state }, true);
  const { container } = render(<WithoutFriends>Keine Freunde</WithoutFriends>);
  expect(container.textContent).toBe(text);
});

test('without a network, the text says that loading failed, even while the sync is connecting', () => {
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
  useAppStore.setState({ authUser: ACCOUNT, myProfile: null, liveSync: 'connecting' });
  const { container } = render(<WithoutFriends>Keine Freunde</WithoutFriends>);
  expect(container.textContent).toBe(FAILURE);
});
