import { render, screen } from '@testing-library/react';
import { MemoryRouter } from 'react-router';
import { test, vi } from 'vitest';
import { demoFriends } from '#/data/demo/demoFriends.ts';
import { fetchWeeklyLeaderboard } from '#/data/services/leaderboardService.ts';
import { FriendStudySession } from './FriendStudySession.tsx';

vi.mock('#/data/services/leaderboardService.ts');

test('the dialog says that a streak could not be loaded, not that it is private', async () => {
  vi.mocked(fetchWeeklyLeaderboard).mockRejectedValue(new Error('offline'));
  const presence = { userId: 'emma', mode: 'timer' as const, startedAt: 0, lastSeenAt: 0 };
  render(
    <MemoryRouter>
      <FriendStudySession friend={demoFriends()[0]} presence={presence} onClose={() => {}} />
    </MemoryRouter>,
  );
  await screen.findByText('Streak konnte nicht geladen werden');
});
