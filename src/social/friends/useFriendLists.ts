import { useEffect } from 'react';
import { useAppStore } from '#/data/store/store.ts';

/**
 * Reloads the friends when the demo begins or ends, when the pupil signs out, and when the name in
 * the settings changes, because `loadFriends` copies it to the profile. No live channel reports
 * these changes.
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
