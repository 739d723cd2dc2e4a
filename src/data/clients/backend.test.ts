import { afterAll, afterEach, beforeAll, expect, test, vi } from 'vitest';
import { startTestBackend, type TestBackend } from '../../../backend/testing/startTestBackend.ts';
import { backendFailureText, NO_CONNECTION } from './connectionFailure.ts';

let backend: TestBackend;

beforeAll(async () => {
  backend = await startTestBackend();
  vi.stubEnv('VITE_BACKEND_URL', `${backend.url}/`);
  vi.stubEnv('VITE_BACKEND_KEY', backend.anonKey);
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});
afterAll(() => backend.close());

test('a backend URL with a slash at its end works, too', async () => {
  const { readPublicRows } = await import('./backend.ts');
  expect(await readPublicRows('feature_flags?select=key&key=eq.ki')).toEqual([{ key: 'ki' }]);
});

test('a session renewal refused by the rate limit keeps the pupil signed in', async () => {
  const { openBackend } = await import('./backend.ts');
  const { auth } = (await openBackend()) ?? expect.fail('no backend');
  await auth.signUp({ email: 'mia@schule.example', password: 'Geheim-123' });
  await auth.stopAutoRefresh();

  const refusal = { error_code: 'over_request_rate_limit', msg: 'Request rate limit reached' };
  await backend.dev('answers', { target: 'auth/token', status: 429, json: refusal });
  // The session has expired by then, so `getSession` has to renew it.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 2 * 3_600_000 });
  const { data } = await auth.getSession();
  expect(data.session?.user.email).toBe('mia@schule.example');
});

test('a sign-in that was given up signs nobody in when its response arrives', async () => {
  const { giveUpSignIn, openBackend } = await import('./backend.ts');
  const { auth } = (await openBackend()) ?? expect.fail('no backend');
  await auth.signOut({ scope: 'local' });
  const { fetch } = globalThis;
  const { promise, resolve } = Promise.withResolvers<void>();
  const sending = vi.spyOn(globalThis, 'fetch').mockImplementation(async (...request) => {
    await promise;
    return fetch(...request);
  });
  const signingUp = auth.signUp({ email: 'ben@schule.example', password: 'Geheim-123' });
  await vi.waitFor(() => expect(sending).toHaveBeenCalled());
  giveUpSignIn();
  resolve();
  expect((await signingUp).error).not.toBeNull();
  expect((await auth.getSession()).data.session).toBeNull();
});

test.each([-2, 2])(
  'a session lasts an hour on a clock that is wrong by %i hours',
  async (hours) => {
    const { openBackend } = await import('./backend.ts');
    const { auth } = (await openBackend()) ?? expect.fail('no backend');
    const login = { email: `clock${hours}@schule.example`, password: 'Geheim-123' };
    await auth.signUp(login);
    vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + hours * 3_600_000 });
    const { data } = await auth.signInWithPassword(login);
    const leftMs = (data.session?.expires_at ?? 0) * 1000 - Date.now();
    expect(Math.round(leftMs / 60_000)).toBe(60);
  },
);

test.each([
  ['a short request', 'ABCDEF', 1],
  ['an upload, which may be slow', 'ABCDEF'.repeat(10_000), 10],
])('%s without a response fails like a lost connection', async (_request, code, minutes) => {
  const { openBackend } = await import('./backend.ts');
  const client = (await openBackend()) ?? expect.fail('no backend');
  const unanswered = vi.spyOn(globalThis, 'fetch').mockImplementation(
    (_address, request) =>
      new Promise((_done, fail) => {
        request?.signal?.addEventListener('abort', () => fail(request.signal?.reason));
      }),
  );
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  const failure = vi.fn();
  void client.rpc('find_user_by_friend_code', { p_code: code }).then(({ error }) => failure(error));
  await vi.waitFor(() => expect(unanswered).toHaveBeenCalled());

  await vi.advanceTimersByTimeAsync((minutes - 0.1) * 60_000);
  expect(failure).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(6000);
  expect(backendFailureText(failure.mock.lastCall?.[0])).toBe(NO_CONNECTION);
});

test.each([200, 403])('a web page with the status %i is no response', async (status) => {
  const { openBackend } = await import('./backend.ts');
  const client = (await openBackend()) ?? expect.fail('no backend');
  const page = { status, headers: { 'content-type': 'text/html; charset=utf-8' } };
  vi.spyOn(globalThis, 'fetch').mockResolvedValue(new Response('<h1>Gesperrt</h1>', page));
  const { error } = await client.functions.invoke('delete-account');
  expect(backendFailureText(error)).toBe(NO_CONNECTION);
});
