import type { AuthError } from '@supabase/supabase-js';
import { useEffect, useEffectEvent } from 'react';
import { useNavigate } from 'react-router';
import { isRecoveryReturn, openBackend } from '#/data/clients/backend.ts';
import { backendFailureText, signInFailureText } from '#/data/clients/connectionFailure.ts';
import { isAppUser } from '#/data/device/appUser.ts';
import { normalizePath, withoutQueryKeys } from './paths.ts';

const RETURN_KEYS = ['code', 'state', 'error', 'error_code', 'error_description'];

/** Removes what an external sign-in has added to the address, and says when the sign-in failed. */
export function useSignInCleanup(): void {
  const navigate = useNavigate();

  const finish = useEffectEvent((failure: string | null) => {
    const { pathname, search } = location;
    if (failure && explainsFailure(location)) return;
    navigate({ pathname, search: withoutQueryKeys(search, RETURN_KEYS) }, { replace: true });
    if (failure) alert(`Anmeldung fehlgeschlagen: ${failure}`);
  });

  useEffect(() => {
    // The page for a new password reads a valid link by itself.
    if (!isSignInReturn(location) || isRecoveryReturn()) return;
    restoreLogin()
      .then(finish)
      .catch((error) => console.warn('useSignInCleanup error:', error));
  }, []);
}

function isSignInReturn({ href, search, hash }: Location): boolean {
  const query = new URLSearchParams(search);
  return (
    RETURN_KEYS.some((key) => query.has(key)) ||
    href.endsWith('#') ||
    /access_token|refresh_token|provider_token|error=/.test(hash)
  );
}

/** The page for a new password and the setup say themselves that their mailed link has expired. */
function explainsFailure({ pathname, search }: Location): boolean {
  // The mail that confirms a new account leads back to the setup, with `?confirmed=1`.
  const isConfirmation = new URLSearchParams(search).has('confirmed');
  return normalizePath(pathname) === '/passwort-neu' || (isConfirmation && !isAppUser());
}

/**
 * Waits until the client has read the sign-in from the address. Returns an error message if that
 * failed, unless the pupil is signed in anyway: a mailed link may be opened twice.
 */
async function restoreLogin(): Promise<string | null> {
  const backend = await openBackend();
  if (!backend) return null;
  const { error } = await backend.auth.initialize();
  const { data } = await backend.auth.getSession();
  return error && !data.session ? failureText(error) : null;
}

function failureText(error: AuthError & { details?: { error: string; code: string } }): string {
  const { details } = error;
  return (
    signInFailureText(details?.code) ??
    signInFailureText(details?.error) ??
    backendFailureText(error)
  );
}
