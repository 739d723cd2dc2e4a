import { fireEvent, render, screen } from '@testing-library/react';
import { MemoryRouter } from 'react-router';
import { expect, test, vi } from 'vitest';
import { demoFriends } from '#/data/demo/demoFriends.ts';
import { fetchWeeklyLeaderboard } from '#/data/services/leaderboardService.ts';
import { useAppStore } from '#/data/store/store.ts';
import { FriendsLeaderboard } from './FriendsLeaderboard.tsx';

vi.mock('#/data/services/leaderboardService.ts', () => ({
  fetchWeeklyLeaderboard: vi.fn(),
  publishWeeklyStudy() {},
  publishDailyStudy() {},
}));
vi.mock('#/data/services/profileService.ts', () => ({ getOrCreateMyProfile: async () => null }));

test('a ranking that failed to load shows only a message, and loads when the network returns', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  vi.mocked(fetchWeeklyLeaderboard)
    .mockRejectedValueOnce(new Error('offline'))
    .mockResolvedValue([]);
  useAppStore.setState({ authUser: { id: 'me' }, friends: demoFriends() });
  render(<FriendsLeaderboard />, { wrapper: MemoryRouter });
  await screen.findByText('Die Rangliste konnte nicht geladen werden.');
  expect(screen.queryByText(/Ich|sei die\/der Erste/)).toBeNull();

  fireEvent(window, new Event('online'));
  await screen.findByText(/Ich/);
});
