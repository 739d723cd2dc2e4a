import { useEffect, useEffectEvent } from 'react';
import { useNavigate } from 'react-router';
import { isRecoveryReturn, openBackend } from '#/data/clients/backend.ts';
import { withoutQueryKeys } from './paths.ts';

const RETURN_KEYS = ['code', 'state'];

/** Removes what an external sign-in has added to the address, once it has been used. */
export function useSignInCleanup(): void {
  const navigate = useNavigate();

  const cleanAddress = useEffectEvent(() => {
    const { pathname, search } = location;
    navigate({ pathname, search: withoutQueryKeys(search, RETURN_KEYS) }, { replace: true });
  });

  useEffect(() => {
    // The page for the new password reads its link by itself.
    if (!isSignInReturn(location) || isRecoveryReturn()) return;
    restoreLogin()
      .then(cleanAddress)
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

/** The client reads the sign-in from the address before it returns the session. */
async function restoreLogin(): Promise<void> {
  const backend = await openBackend();
  await backend?.auth.getSession();
}
