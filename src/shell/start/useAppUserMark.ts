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
    const isInUse = isOnboarded || isSignedIn;
    // The marketing site cannot read the planner, so it must not remove the app's login cookies.
    if (!isInUse && !isPublicSiteHost()) setLoginCookie(false);
  }, [isKnown, isOnboarded, isSignedIn]);
}
