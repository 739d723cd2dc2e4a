import { type BackendClient, isBackendConfigured, openBackend } from '../clients/backend.ts';
import { backendFailureText } from '../clients/connectionFailure.ts';

export const NO_BACKEND_MESSAGE = 'Cloud-Sync nicht eingerichtet – bitte erst anmelden.';

/** The backend's error code for a row that exists already. */
export const UNIQUE_VIOLATION = '23505';

export interface SignedIn {
  backend: BackendClient;
  userId: string;
  email?: string;
}

/** The client and its user; null without a backend or a session. May throw without a network. */
export async function signedIn(): Promise<SignedIn | null> {
  const backend = await openBackend();
  const login = await backend?.auth.getSession();
  // Without a network, an expired login cannot be renewed. Null would wrongly mean signed out.
  if (login?.error?.name === 'AuthRetryableFetchError') {
    throw new Error(backendFailureText(login.error));
  }
  const user = login?.data.session?.user;
  return backend && user ? { backend, userId: user.id, email: user.email } : null;
}

export async function requireSignedIn(): Promise<SignedIn> {
  const account = await signedIn();
  if (account) return account;
  throw new Error(
    isBackendConfigured ? 'Nicht eingeloggt – bitte erst anmelden.' : NO_BACKEND_MESSAGE,
  );
}
