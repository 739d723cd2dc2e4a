import { buildPushPayload } from '@block65/webcrypto-web-push';
import type { SupabaseClient } from '@supabase/supabase-js';
import type { PushMessage } from './context.ts';

/** Messages only go to these hosts: the endpoint comes from the client and could be any address. */
const PUSH_HOSTS = [
  /^fcm\.googleapis\.com$/,
  /^jmt17\.google\.com$/,
  /\.push\.services\.mozilla\.com$/,
  /\.push\.apple\.com$/,
  /\.notify\.windows\.com$/,
];

const TTL_SECONDS = 12 * 60 * 60;
const TIMEOUT_MS = 10_000;

export interface PushSettings {
  /** The same public key as in the build of the app. */
  VITE_VAPID_PUBLIC_KEY?: string;
  VAPID_PRIVATE_KEY?: string;
  /** Where a push service reaches the operator: `mailto:…` or an https address. */
  VAPID_SUBJECT?: string;
}

/** Encrypts and sends a message to one browser. Throws unless its push service accepts it. */
export async function sendWebPush(
  { userId, endpoint, payload, ttlSeconds = TTL_SECONDS, ...message }: PushMessage,
  admin: SupabaseClient,
  settings: PushSettings,
  post: typeof fetch = fetch,
): Promise<void> {
  if (!isPushService(endpoint)) throw new Error('The endpoint is no known push service');
  const row = { endpoint, user_id: userId };
  const keys = message.keys ?? (await readKeys(admin, row));

  const request = await buildPushPayload(
    // With a lower urgency, a phone that saves power would show the message much later.
    { data: JSON.stringify(payload), options: { ttl: ttlSeconds, urgency: 'high' } },
    { endpoint, keys, expirationTime: null },
    {
      subject: settings.VAPID_SUBJECT,
      publicKey: settings.VITE_VAPID_PUBLIC_KEY,
      privateKey: settings.VAPID_PRIVATE_KEY,
    },
  );
  const signal = AbortSignal.timeout(TIMEOUT_MS);
  const { ok, status, body } = await post(endpoint, { ...request, redirect: 'error', signal });
  await body?.cancel();

  if (status === 404 || status === 410) await admin.from('push_subscriptions').delete().match(row);
  if (!ok) throw new Error(`The push service answered ${status}`);
}

async function readKeys(admin: SupabaseClient, row: { endpoint: string; user_id: string }) {
  const { data } = await admin
    .from('push_subscriptions')
    .select('p256dh,auth')
    .match(row)
    .single()
    .throwOnError();
  return data;
}

function isPushService(endpoint: string): boolean {
  const url = URL.parse(endpoint);
  return url?.protocol === 'https:' && PUSH_HOSTS.some((host) => host.test(url.host));
}
