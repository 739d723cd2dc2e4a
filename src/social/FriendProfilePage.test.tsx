import { render, screen } from '@testing-library/react';
import { MemoryRouter, Route, Routes } from 'react-router';
import { expect, test, vi } from 'vitest';
import { now } from '#/data/base/clock.ts';
import { todayPlusDays } from '#/data/base/dates.ts';
import { demoFriends } from '#/data/demo/demoFriends.ts';
import { useAppStore } from '#/data/store/store.ts';
import { buildFlashcard, buildFocusSession } from '#/testing/buildRecords.ts';
import { FriendProfilePage } from './FriendProfilePage.tsx';

vi.mock('#/data/clients/backend.ts', async (original) => ({
  ...(await original<object>()),
  openBackend: () => Promise.reject(new TypeError('Failed to fetch')),
}));

test('without a connection, the page does not claim that a friend shares nothing', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const friends = demoFriends();
  useAppStore.setState({ authUser: { id: 'me' }, friends });
  open(`/freunde/${friends[0].userId}`);
  await screen.findByText('Die Beiträge konnten nicht geladen werden.');
  await screen.findByText('Die Lernzeiten konnten nicht geladen werden.');
  expect(screen.queryAllByText(/nicht aktiviert|geteilt$|^Noch keine| 0 Beiträge/)).toEqual([]);
});

test('the longest streak on the own profile counts all study days and flashcard reviews', () => {
  const studyDays = Array.from({ length: 60 }, (_, index) => todayPlusDays(-1 - index).getTime());
  useAppStore.setState({
    authUser: null,
    focusSessions: studyDays.map((day) => buildFocusSession(day, 30)),
    flashcards: [buildFlashcard({ reviewedAt: now() })],
  });
  open('/profil');
  screen.getByText('Längste Serie: 61 Tage');
});

function open(path: string) {
  render(
    <MemoryRouter initialEntries={[path]}>
      <Routes>
        <Route path="/freunde/:id" element={<FriendProfilePage />} />
        <Route path="/profil" element={<FriendProfilePage />} />
      </Routes>
    </MemoryRouter>,
  );
}
