import { beforeEach, expect, test, vi } from 'vitest';
import { now } from '../base/clock.ts';
import { NO_CONNECTION } from '../clients/connectionFailure.ts';
import { fetchWeeklyLeaderboard } from './leaderboardService.ts';
import { fetchSelectableSchools } from './schoolService.ts';
import { signedIn } from './signedInService.ts';

const login = vi.hoisted(() => ({ user: { id: 'mia' }, expires_at: 0 }));

vi.mock('../clients/backend.ts', () => ({
  SESSION_KEY: 'session',
  openBackend: async () => ({
    auth: { getSession: async () => ({ data: { session: login } }) },
  }),
}));

beforeEach(() => {
  vi.stubGlobal('navigator', { onLine: false });
  vi.stubGlobal('localStorage', { getItem: () => JSON.stringify(login) });
});

test('without a network, a login that is still valid is read', async () => {
  login.expires_at = now() / 1000 + 600;
  expect(await signedIn()).toMatchObject({ userId: 'mia' });
});

test('without a network, an expired login fails at once', async () => {
  login.expires_at = now() / 1000;
  for (const read of [signedIn, fetchSelectableSchools, () => fetchWeeklyLeaderboard(['mia'], 0)]) {
    await expect(read()).rejects.toThrow(NO_CONNECTION);
  }
});
