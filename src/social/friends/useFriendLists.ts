import { useEffect } from 'react';
import { useAppStore } from '#/data/store/store.ts';

/**
 * Reloads the friends when the demo begins or ends, and when the pupil signs out or has a new name.
 * After a sign-in, and when friendships change, `liveSync.ts` reloads them.
 */
export function useFriendLists(): void {
  const isSignedIn = useAppStore((state) => state.authUser !== null);
  const isDemo = useAppStore((state) => state.settings?.demo ?? false);
  const name = useAppStore((state) => state.settings?.name?.trim());
  // The name may be entered while the profile is still being read.
  const profileName = useAppStore((state) => state.myProfile?.displayName);

  useEffect(() => {
    // `loadFriends` copies the name from the settings to the profile.
    const hasNewName = profileName && name && profileName !== name;
    const isOutdated = isSignedIn ? hasNewName : isDemo || profileName;
    if (isOutdated) void useAppStore.getState().loadFriends();
  }, [isSignedIn, isDemo, name, profileName]);
}
