import { useEffect } from 'react';
import { removeStored, writeStored } from '#/data/deviceStorage.ts';
import { useAppStore } from '#/data/store/store.ts';
import { isPublicSiteHost } from '#/shell/hosts.ts';
import { setLoginCookie } from '#/shell/loginCookies.ts';

/** Read by the splash, before the app's code is there. */
const APP_USER_KEY = 'merkheft:is_app_user';

/** Leaves word on the device whether a pupil uses the app here. */
export function useAppUserMark(): void {
  const isKnown = useAppStore(({ loaded, loadFailed }) => loaded && !loadFailed);
  const isOnboarded = useAppStore((state) => state.settings?.onboarded ?? false);
  const isSignedIn = useAppStore((state) => state.authUser !== null);

  useEffect(() => {
    if (!isKnown) return;
    if (isOnboarded) writeStored(APP_USER_KEY, '1');
    else removeStored(APP_USER_KEY);
    // The store sets the cookies; here they end, such as after the demo.
    if (!isOnboarded && !isSignedIn && !isPublicSiteHost()) setLoginCookie(false);
  }, [isKnown, isOnboarded, isSignedIn]);
}
