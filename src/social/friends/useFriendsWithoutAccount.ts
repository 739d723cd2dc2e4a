import { useEffect } from 'react';
import { useAppStore } from '#/data/store/store.ts';

/** Shows the demo's friends, and drops those of an account whose session has ended. */
export function useFriendsWithoutAccount(): void {
  const isSignedIn = useAppStore((state) => state.authUser !== null);
  const isDemo = useAppStore((state) => state.settings?.demo ?? false);

  useEffect(() => {
    const { myProfile, loadFriends } = useAppStore.getState();
    if (!isSignedIn && (isDemo || myProfile)) void loadFriends();
  }, [isSignedIn, isDemo]);
}
