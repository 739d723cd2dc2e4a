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
    // The demo sets the login cookies, too. The store removes them only when the pupil leaves an
    // account, so those of the demo are removed here. The marketing site only reads them.
    if (!isOnboarded && !isSignedIn && !isPublicSiteHost()) setLoginCookie(false);
  }, [isKnown, isOnboarded, isSignedIn]);
}
