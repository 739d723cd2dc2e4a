import { BACKEND_URL, isBackendConfigured } from '#/data/clients/backend.ts';
import { type SignedIn, signedIn } from '#/data/services/signedInService.ts';

const TOKEN_BYTES = 24;

export async function requireAccount(): Promise<SignedIn> {
  if (!isBackendConfigured) throw new Error('Cloud-Sync ist nicht eingerichtet.');
  const account = await signedIn();
  if (!account) throw new Error('Bitte erst in den Einstellungen anmelden.');
  return account;
}

export function functionUrl(name: string): string {
  return `${BACKEND_URL.replace(/\/+$/, '')}/functions/v1/${name}`;
}

/** A random token of 32 characters that need no escaping in a URL. */
export function randomToken(): string {
  const bytes = crypto.getRandomValues(new Uint8Array(TOKEN_BYTES));
  return btoa(String.fromCharCode(...bytes))
    .replaceAll('+', '-')
    .replaceAll('/', '_');
}
