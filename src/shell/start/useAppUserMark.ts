import { useEffect } from 'react';
import { markAppUser } from '#/data/device/appUser.ts';
import { isPublicSiteHost } from '#/data/device/hosts.ts';
import { setLoginCookie } from '#/data/device/loginCookies.ts';
import { useAppStore } from '#/data/store/store.ts';

/** Stores on the device whether a pupil uses the app here. */
export function useAppUserMark(): void {
  const isKnown = useAppStore(({ loaded, loadFailed }) => loaded && !loadFailed);
  const isOnboarded = useAppStore((state) => state.settings?.onboarded ?? false);
  const isSignedIn = useAppStore((state) => state.authUser !== null);

  useEffect(() => {
    if (!isKnown) return;
    markAppUser(isOnboarded);
    // The store sets the login cookies for a demo, too, but removes them only when the pupil leaves
    // an account. So they are removed here after a demo. The marketing site only reads them.
    if (!isOnboarded && !isSignedIn && !isPublicSiteHost()) setLoginCookie(false);
  }, [isKnown, isOnboarded, isSignedIn]);
}
