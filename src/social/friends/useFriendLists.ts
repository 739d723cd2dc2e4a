import { useEffect } from 'react';
import { useAppStore } from '#/data/store/store.ts';

/**
 * Reloads the friends after changes that no live channel reports: the demo has begun or ended, or
 * the pupil has signed out or changed the name in the settings, which `loadFriends` copies to the
 * profile.
 */
export function useFriendLists(): void {
  const isSignedIn = useAppStore((state) => state.authUser !== null);
  const isDemo = useAppStore((state) => state.settings?.demo ?? false);
  const name = useAppStore((state) => state.settings?.name?.trim());

  useEffect(() => {
    const { myProfile, loadFriends } = useAppStore.getState();
    const isOutdated = isSignedIn
      ? myProfile && name && myProfile.displayName !== name
      : isDemo || myProfile;
    if (isOutdated) void loadFriends();
  }, [isSignedIn, isDemo, name]);
}
