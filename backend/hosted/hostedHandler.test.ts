/*
 * Calls the wrapped handler directly with `Request` objects, while tokens are checked against a
 * test backend that is started once. `ask` wraps a handler anew for each request, so that a test
 * can replace single settings without affecting the others. The backend, the user and the token
 * are set before the first test and only read afterwards.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import type { FunctionHandler } from '../functions/context.ts';
import { SERVICE_KEY } from '../local/tokens.ts';
import { startImitatedMailServer } from '../testing/imitatedMailServer.ts';
import { startTestBackend, type TestBackend, type TestUser } from '../testing/startTestBackend.ts';
import { hostedHandler } from './hostedHandler.ts';
import { type HostedSettings, readSettings } from './settings.ts';

const APP = 'https://app.pultino.example';

/**
 * Returns the part of the context that depends on the caller, plus the app's address, so that a
 * test can compare it as JSON.
 */
const showContext: FunctionHandler = async (_request, context) => {
  const { userId, isService, isOperator, appUrl } = context;
  return Response.json({ userId, isService, isOperator, appUrl });
};

let backend: TestBackend;
let ada: TestUser;
let token: string;

beforeAll(async () => {
  backend = await startTestBackend();
  ada = await backend.signUp('ada@example.de');
  token = (await ada.client.auth.getSession()).data.session?.access_token ?? '';
});
afterAll(() => backend.close());

/**
 * The addresses end in a slash here but are expected without one, so each call also relies on
 * `readSettings` to remove it. Overrides come last and therefore win.
 */
function ask(init: RequestInit, settings?: Partial<HostedSettings>, handle = showContext) {
  const answer = hostedHandler(handle, {
    SUPABASE_URL: backend.url,
    SUPABASE_SERVICE_ROLE_KEY: SERVICE_KEY,
    APP_URL: `${APP}/`,
    APP_ORIGINS: 'https://pultino.example/, https://www.pultino.example/',
    JOB_SECRET: 'job',
    ...settings,
  });
  return answer(new Request('http://function.test', init));
}

/**
 * The origin is a foreign one because CORS only decides who may read the response: the handler
 * still runs and gets its context.
 */
async function contextFor(bearer: string, settings?: Partial<HostedSettings>) {
  const headers = { authorization: `Bearer ${bearer}`, origin: 'https://evil.example' };
  return (await ask({ headers }, settings)).json();
}

test('a user is recognised by a valid token, scheduler and operator by their secrets', async () => {
  const nobody = { userId: null, isService: false, isOperator: false, appUrl: APP };
  expect(await contextFor(token)).toEqual({ ...nobody, userId: ada.id });
  expect(await contextFor('job')).toEqual({ ...nobody, isService: true });
  expect(await contextFor(SERVICE_KEY)).toEqual({ ...nobody, isOperator: true });
  // Replaces only the signature, the part after the last dot: `a.b.c` becomes `a.b.forged`, with
  // the user's claims unchanged.
  expect(await contextFor(token.replace(/[^.]+$/, 'forged'))).toEqual(nobody);
  expect(await contextFor(backend.anonKey)).toEqual(nobody);
  // Without an authorization header no secret may match, and the sign-in service is not asked.
  expect(await (await ask({}, { JOB_SECRET: '' })).json()).toEqual(nobody);
});

test('if the sign-in service is unreachable, the request fails instead of counting as signed out, and the page can read the error', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const headers = { authorization: `Bearer ${token}`, origin: APP };
  // The failed connection yields none of the refused statuses, so `verifiedUserId` throws. The
  // CORS headers are added after the error has become a response, which lets the page read it.
  const response = await ask({ headers }, { SUPABASE_URL: 'http://127.0.0.1:1' });
  expect(response.status).toBe(500);
  expect(response.headers.get('access-control-allow-origin')).toBe(APP);
});

// The refused origins merely begin with an allowed one or contain `localhost` as a part of a
// longer host, so a comparison by prefix would let them through. Browsers send the text `null` for
// pages without an origin of their own.
test.each<[origin: string, isAllowed: boolean]>([
  [APP, true],
  ['https://www.pultino.example', true],
  ['capacitor://localhost', true],
  ['http://127.0.0.1:5173', true],
  [`${APP}.evil.example`, false],
  ['https://localhost.evil.example', false],
  ['null', false],
])('the preflight request of %s is allowed: %s', async (origin, isAllowed) => {
  // A refused origin gets the same status and allowed headers. Only the absence of
  // `access-control-allow-origin` makes the browser block the request.
  const { status, headers } = await ask({
    method: 'OPTIONS',
    headers: { origin, 'access-control-request-headers': 'apikey,authorization' },
  });
  expect(status).toBe(204);
  expect(headers.get('access-control-allow-headers')).toBe('apikey,authorization');
  expect(headers.get('access-control-allow-origin')).toBe(isAllowed ? origin : null);
});

test('a slash at the end of an origin in GOOGLE_APP_ORIGINS is ignored', () => {
  const required = { SUPABASE_URL: APP, SUPABASE_SERVICE_ROLE_KEY: 'key', APP_URL: APP };
  const GOOGLE_APP_ORIGINS = 'https://pultino.example/, https://www.pultino.example/';
  // The slash is removed from each entry of the list, not just from the end of the text.
  expect(readSettings({ ...required, GOOGLE_APP_ORIGINS })).toMatchObject({
    GOOGLE_APP_ORIGINS: 'https://pultino.example, https://www.pultino.example',
  });
});

test('a mail is sent to a single address, and fails for a list or without a mail server', async () => {
  const server = await startImitatedMailServer();
  const settings = { SMTP_URL: server.url, MAIL_FROM: 'post@pultino.example' };
  // Builds a handler that answers only after the mail is sent, so a failed `send` rejects and
  // becomes status 500.
  const mailTo =
    (to: string): FunctionHandler =>
    (_request, { send }) =>
      send({ kind: 'mail', to, subject: 'Hallo', text: '', link: '' }).then(() => new Response());

  expect((await ask({}, settings, mailTo('mama@example.de'))).status).toBe(200);
  expect((await ask({}, settings, mailTo('papa@example.de,root'))).status).toBe(500);
  expect((await ask({}, {}, mailTo('mama@example.de'))).status).toBe(500);
  // The list was refused as a whole: not even its first address got a mail.
  expect(server.mails.map(({ receivers }) => receivers)).toEqual([['mama@example.de']]);
  server.close();
});
