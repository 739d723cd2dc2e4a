import { useAppStore } from '#/data/store/store.ts';

/** After a start, the friends come only with the end of the first sync. */
export function useIsAwaitingFriends(): boolean {
  return useAppStore(
    ({ loginKnown, authUser, myProfile, friendsLoading, liveSync }) =>
      !loginKnown ||
      (authUser !== null && !myProfile && (friendsLoading || liveSync === 'connecting')),
  );
}
