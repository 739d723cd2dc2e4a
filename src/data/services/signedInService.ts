import type { Session } from '@supabase/supabase-js';
import { now } from '../base/clock.ts';
import {
  type BackendClient,
  isBackendConfigured,
  openBackend,
  SESSION_KEY,
} from '../clients/backend.ts';
import { backendFailureText, NO_CONNECTION } from '../clients/connectionFailure.ts';
import { readStoredJson } from '../device/deviceStorage.ts';

export const NO_BACKEND_MESSAGE =
  'Konten sind hier nicht eingerichtet. Deine Daten bleiben auf diesem Gerät.';

/** The backend's error code for a row that exists already. */
export const UNIQUE_VIOLATION = '23505';

/** The client renews a login that is valid for less than this. */
const RENEWAL_MS = 90_000;

export interface SignedIn {
  backend: BackendClient;
  userId: string;
}

/** The client and its user; null without a backend or a session. May throw without a network. */
export async function signedIn(): Promise<SignedIn | null> {
  const user = (await currentSession())?.user;
  const backend = await openBackend();
  return backend && user ? { backend, userId: user.id } : null;
}

/**
 * The client for a request whose result the pupil waits for. Throws if the login has expired and
 * there is no network: the client would try for half a minute to renew the login.
 */
export async function readyBackend(): Promise<BackendClient | null> {
  const backend = await openBackend();
  if (backend && navigator.onLine === false && isLoginExpired()) throw new Error(NO_CONNECTION);
  return backend;
}

/** Null if nobody is signed in. Throws if the login has expired and there is no network. */
export async function currentSession(): Promise<Session | null> {
  const backend = await readyBackend();
  const login = await backend?.auth.getSession();
  if (login?.error?.name === 'AuthRetryableFetchError') {
    throw new Error(backendFailureText(login.error));
  }
  return login?.data.session ?? null;
}

export async function requireSignedIn(): Promise<SignedIn> {
  const account = await signedIn();
  if (account) return account;
  throw new Error(isBackendConfigured ? 'Melde dich zuerst an.' : NO_BACKEND_MESSAGE);
}

function isLoginExpired(): boolean {
  const login = readStoredJson(SESSION_KEY) as Session | null;
  return (login?.expires_at ?? Infinity) * 1000 < now() + RENEWAL_MS;
}
