import type { SupabaseClient } from '@supabase/supabase-js';
import { readStored } from '../device/deviceStorage.ts';
import type { BackendSchema } from './backendTypes.ts';
import { storableJson } from './storableJson.ts';

export type BackendClient = SupabaseClient<BackendSchema>;

type Tables = BackendSchema['public']['Tables'];
type Procedures = BackendSchema['public']['Functions'];

export type TableRow<Name extends keyof Tables> = Tables[Name]['Row'];
export type ProcedureArgs<Name extends keyof Procedures> = Procedures[Name]['Args'];

/** The setting "/" means the origin of the page itself. */
export const BACKEND_URL: string =
  import.meta.env.VITE_BACKEND_URL === '/'
    ? globalThis.location?.origin
    : (import.meta.env.VITE_BACKEND_URL ?? '').replace(/\/$/, '');

/** The public key, which is sent with every request. */
export const BACKEND_KEY: string = import.meta.env.VITE_BACKEND_KEY ?? '';

/** Without a backend the app keeps everything on the device. */
export const isBackendConfigured = BACKEND_URL !== '' && BACKEND_KEY !== '';

export const SESSION_KEY = 'pultino:session';

const MINUTE_MS = 60_000;

/** A request with more characters than this may need minutes on a slow connection. */
const LARGE_BODY = 20_000;

/** Requests that would sign somebody in. */
const SIGN_IN = /\/auth\/v1\/(signup|token\?grant_type=(password|id_token))/;

let opening: Promise<BackendClient> | null = null;
let signInsGivenUp = 0;

/** The shared client, loaded on first use; null when no backend is configured. */
export async function openBackend(): Promise<BackendClient | null> {
  if (!isBackendConfigured) return null;
  opening ??= createBackendClient();
  try {
    return await opening;
  } catch (error) {
    // The library could not be loaded, mostly because of the network: the next call tries again.
    opening = null;
    throw error;
  }
}

/**
 * A separate client for the link in a password reset mail. The shared client accepts only links
 * that this browser has requested, but a mail may be opened anywhere. This client takes the session
 * from the page's URL and stores nothing.
 */
export async function openRecoveryClient(): Promise<BackendClient | null> {
  if (!isBackendConfigured) return null;
  const { createClient } = await import('@supabase/supabase-js');
  const auth = { storageKey: 'pultino:recovery', persistSession: false, autoRefreshToken: false };
  return createClient(BACKEND_URL, BACKEND_KEY, {
    auth: { ...auth, flowType: 'implicit' },
    global: { fetch: fetchAnswer },
  });
}

/** A record table whose name is known only at run time; all of them have the same columns. */
export function recordTable(backend: BackendClient, name: string) {
  return backend.from(name as 'grades');
}

/** Whether the page was opened from a password reset mail. */
export function isRecoveryReturn(): boolean {
  return new URLSearchParams(location.hash.slice(1)).get('type') === 'recovery';
}

/** The backend has responded, but refused the request. */
export class BackendRefusal extends Error {}

/**
 * Rows that everybody may read, such as `feature_flags?select=key,enabled`. Does not load the
 * client, which pupils without an account seldom need. Null when no backend is configured.
 */
export async function readPublicRows<Row>(query: string): Promise<Row[] | null> {
  if (!isBackendConfigured) return null;
  const answer = await fetchAnswer(`${BACKEND_URL}/rest/v1/${query}`, {
    headers: { apikey: BACKEND_KEY },
  });
  if (answer.ok) return answer.json();
  const { message } = await answer.json().catch(() => ({ message: answer.statusText }));
  throw new BackendRefusal(message);
}

/** Whether a pupil may be signed in: a session is stored, or a sign-in has redirected here. */
export function mayHaveSession(): boolean {
  if (!isBackendConfigured) return false;
  return readStored(SESSION_KEY) !== null || new URLSearchParams(location.search).has('code');
}

async function createBackendClient(): Promise<BackendClient> {
  const { createClient } = await import('@supabase/supabase-js');
  return createClient(BACKEND_URL, BACKEND_KEY, {
    auth: { flowType: 'pkce', storageKey: SESSION_KEY },
    // With retries, a read would take seconds to fail while the device is offline.
    db: { retry: false },
    global: { fetch: fetchForClient },
  });
}

/** Nobody is signed in by a response that is still to come. */
export function giveUpSignIn(): void {
  signInsGivenUp += 1;
}

/** How many sign-ins were given up so far, to notice another one. */
export function countSignInsGivenUp(): number {
  return signInsGivenUp;
}

async function fetchForClient(
  address: RequestInfo | URL,
  request?: RequestInit,
): Promise<Response> {
  const givenUpBefore = signInsGivenUp;
  const body = request?.body;
  const isForDatabase = typeof body === 'string' && String(address).includes('/rest/v1/');
  const answer = await fetchAnswer(
    address,
    isForDatabase ? { ...request, body: storableJson(body) } : request,
  );
  if (SIGN_IN.test(String(address)) && signInsGivenUp > givenUpBefore) {
    throw new TypeError('Failed to fetch: the sign-in was given up');
  }
  // Pupils of one school may share an IP address and its rate limit on renewals. After a 429, the
  // client would end the session; after a 503, it tries again.
  const isRenewal = String(address).includes('/auth/v1/token?grant_type=refresh_token');
  if (isRenewal && answer.status === 429) return new Response(answer.body, { status: 503 });
  const isSession = answer.ok && String(address).includes('/auth/v1/token?');
  return isSession ? withoutExpiryTime(answer) : answer;
}

/**
 * Fails like a lost connection if no response begins in time, or if it is from somebody else. A
 * request that is never answered would keep its screen loading, and the sync waiting, until the app
 * restarts.
 */
async function fetchAnswer(address: RequestInfo | URL, request?: RequestInit): Promise<Response> {
  const waiting = new AbortController();
  const limit = setTimeout(() => waiting.abort(), longestWaitMs(String(address), request?.body));
  try {
    // A caller's own signal has its own limit.
    const signal = request?.signal ?? waiting.signal;
    const answer = await fetch(address, { ...request, signal });
    // The backend sends no web pages, but the login of a Wi-Fi or a school's filter does.
    const isPage =
      answer.status < 500 && answer.headers.get('content-type')?.startsWith('text/html');
    if (isPage) throw new TypeError('Failed to fetch: the response is a web page');
    return answer;
  } catch (error) {
    throw waiting.signal.aborted ? new TypeError('Failed to fetch in time') : error;
  } finally {
    clearTimeout(limit);
  }
}

function longestWaitMs(address: string, body: RequestInit['body']): number {
  const isSmall = !body || (typeof body === 'string' && body.length <= LARGE_BODY);
  if (!isSmall) return 10 * MINUTE_MS;
  // Functions may wait for other services.
  return address.includes('/functions/v1/') ? 3 * MINUTE_MS : MINUTE_MS;
}

/**
 * Removes the expiry time, so that the client computes it from the session's duration and the clock
 * of the device. With the backend's time, a device whose clock is an hour fast would renew the
 * session before every request, and one whose clock is slow would send expired tokens.
 */
async function withoutExpiryTime(answer: Response): Promise<Response> {
  const session = await answer.json();
  return new Response(JSON.stringify({ ...session, expires_at: undefined }));
}
