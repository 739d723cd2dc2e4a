import { renderHook, waitFor } from '@testing-library/react';
import { BrowserRouter } from 'react-router';
import { afterEach, expect, test, vi } from 'vitest';
import { markAppUser } from '#/data/device/appUser.ts';
import { useSignInCleanup } from './useSignInCleanup.ts';

const auth = vi.hoisted(() => ({ initialize: vi.fn(), getSession: vi.fn() }));
vi.mock('#/data/clients/backend.ts', async (original) => ({
  ...(await original()),
  openBackend: async () => ({ auth }),
}));
const alert = vi.spyOn(window, 'alert').mockReturnValue();

afterEach(() => markAppUser(false));

const EXPIRED = 'error=access_denied&error_code=otp_expired';
const FAILURE = 'Anmeldung fehlgeschlagen: Dieser Link ist abgelaufen oder schon benutzt.';

test.each([
  { rule: 'a failure is reported once', at: `/?${EXPIRED}`, left: '/', says: [FAILURE] },
  { rule: 'a signed-in pupil needs no message', at: `/?${EXPIRED}`, session: {}, left: '/' },
  { rule: 'the setup explains a used link by itself', at: `/?confirmed=1&${EXPIRED}` },
  {
    rule: 'a pupil with a planner sees no setup, so the used link is reported',
    at: `/?confirmed=1&${EXPIRED}`,
    hasPlanner: true,
    left: '/?confirmed=1',
    says: [FAILURE],
  },
  { rule: 'the page for a new password explains its used link', at: `/passwort-neu?${EXPIRED}` },
])('$rule', async ({ at, session = null, hasPlanner = false, left = at, says = [] }) => {
  markAppUser(hasPlanner);
  alert.mockClear();
  history.replaceState(null, '', at);
  const details = { error: 'access_denied', code: 'otp_expired' };
  auth.initialize.mockResolvedValue({ error: Object.assign(new Error(), { details }) });
  auth.getSession.mockResolvedValue({ data: { session } });

  renderHook(useSignInCleanup, { wrapper: BrowserRouter });
  await new Promise((done) => setTimeout(done));
  await waitFor(() => expect(location.pathname + location.search).toBe(left));
  expect(alert.mock.calls.flat()).toEqual(says);
});
