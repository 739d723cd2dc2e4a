import { expect, test, vi } from 'vitest';
import { now } from '../base/clock.ts';
import { NO_CONNECTION } from '../clients/connectionFailure.ts';
import { signedIn } from './signedInService.ts';

const login = vi.hoisted(() => ({ user: { id: 'mia' }, expires_at: 0 }));

vi.mock('../clients/backend.ts', () => ({
  SESSION_KEY: 'session',
  openBackend: async () => ({
    auth: { getSession: async () => ({ data: { session: login } }) },
  }),
}));

test('without a network, a valid login is read, and an expired one fails at once, not only after half a minute of attempts to renew it', async () => {
  vi.stubGlobal('navigator', { onLine: false });
  vi.stubGlobal('localStorage', { getItem: () => JSON.stringify(login) });
  login.expires_at = now() / 1000 + 600;
  expect(await signedIn()).toMatchObject({ userId: 'mia' });
  login.expires_at = now() / 1000;
  await expect(signedIn()).rejects.toThrow(NO_CONNECTION);
});
