import { createECDH, randomBytes } from 'node:crypto';
import { createRequire } from 'node:module';
import { createClient } from '@supabase/supabase-js';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { SERVICE_KEY } from '../local/tokens.ts';
import { newPushSettings } from '../testing/pushSettings.ts';
import { startTestBackend, type TestBackend, type TestUser } from '../testing/startTestBackend.ts';
import { sendWebPush } from './webPush.ts';

// Loaded with `require`, because the package has no types.
const { decrypt } = createRequire(import.meta.url)('http_ece');

const ENDPOINT = 'https://fcm.googleapis.com/fcm/send/abc';
const payload = { title: 'Jörg stupst dich an', url: '/socials' };
const browserKeys = createECDH('prime256v1');
const publicKey = browserKeys.generateKeys('base64url');
const authSecret = randomBytes(16).toString('base64url');
const settings = newPushSettings();

let backend: TestBackend;
let user: TestUser;

beforeAll(async () => {
  backend = await startTestBackend();
  user = await backend.signUp('lena@schule.test');
});
afterAll(() => backend.close());

/** Subscribes the endpoint and sends to a push service that answers with the status. */
async function send(endpoint: string, status: number) {
  const keys = { p_p256dh: publicKey, p_auth: authSecret, p_user_agent: '' };
  await user.client.rpc('save_push_subscription', { p_endpoint: endpoint, ...keys }).throwOnError();
  const post = vi.fn<typeof fetch>(async () => new Response(null, { status }));
  const message = { kind: 'push', userId: user.id, endpoint, payload } as const;
  const isTaken = await sendWebPush(
    message,
    createClient(backend.url, SERVICE_KEY),
    settings,
    post,
  ).then(
    () => true,
    () => false,
  );
  const rows = await backend.sql(`select from push_subscriptions where endpoint = '${endpoint}'`);
  return { isTaken, isKept: rows.length > 0, request: post.mock.calls[0]?.[1] };
}

test('the message is signed, and decrypts with the keys of the subscription', async () => {
  const { isTaken, request } = await send(ENDPOINT, 201);
  expect(isTaken).toBe(true);
  expect(new Headers(request?.headers).get('authorization')).toContain(
    settings.VITE_VAPID_PUBLIC_KEY,
  );
  const text = decrypt(Buffer.from(request?.body as Uint8Array), {
    version: 'aes128gcm',
    privateKey: browserKeys,
    authSecret,
  });
  expect(JSON.parse(text.toString())).toEqual(payload);
});

test.each([
  [410, false],
  [404, false],
  [500, true],
])('after the push service returns %i, the subscription is kept: %s', async (status, isKept) => {
  expect(await send(ENDPOINT, status)).toMatchObject({ isTaken: false, isKept });
});

test.each([
  'http://fcm.googleapis.com/x',
  'https://fcm.googleapis.com.evil.test/x',
  'https://fcm.googleapis.com@127.0.0.1/x',
  'https://web.push.apple.com:8443/x',
])('nothing is posted to %s', async (endpoint) => {
  expect(await send(endpoint, 201)).toMatchObject({ isTaken: false, request: undefined });
});
