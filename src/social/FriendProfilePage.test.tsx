import { render, screen } from '@testing-library/react';
import { MemoryRouter, Route, Routes } from 'react-router';
import { expect, test, vi } from 'vitest';
import { demoFriends } from '#/data/demo/demoFriends.ts';
import { useAppStore } from '#/data/store/store.ts';
import { FriendProfilePage } from './FriendProfilePage.tsx';

vi.mock('#/data/clients/backend.ts', async (original) => ({
  ...(await original<object>()),
  openBackend: () => Promise.reject(new TypeError('Failed to fetch')),
}));

test('without a connection, a friend is not said to share nothing', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const friends = demoFriends();
  useAppStore.setState({ authUser: { id: 'me' }, friends });
  render(
    <MemoryRouter initialEntries={[`/freunde/${friends[0].userId}`]}>
      <Routes>
        <Route path="/freunde/:id" element={<FriendProfilePage />} />
      </Routes>
    </MemoryRouter>,
  );
  await screen.findByText('Die Beiträge konnten nicht geladen werden.');
  expect(screen.queryAllByText(/nicht aktiviert|geteilt$|^Noch keine| 0 Beiträge/)).toEqual([]);
});
