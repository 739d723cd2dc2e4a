import { useMemo } from 'react';
import { useAppStore } from '#/data/store/store.ts';
import { isPresenceFresh } from '#/social/presence/friendActivity.ts';
import { usePresenceStore } from '#/social/presence/usePresenceStore.ts';
import type { LiveFriend } from './homeEventTypes.ts';

// What other pupils add to the home page. The cards get this data from nowhere else.

/** The friends who study right now. */
export function useLiveFriends(now: Date): LiveFriend[] {
  const friends = useAppStore((state) => state.friends);
  const presences = usePresenceStore((state) => state.presence);

  return useMemo(
    () =>
      friends.flatMap(({ userId, displayName, avatarUrl }) => {
        const presence = presences.get(userId);
        if (!presence || !isPresenceFresh(presence, now)) return [];
        const minutes = Math.max(0, (now.getTime() - presence.startedAt) / 60_000);
        return [{ name: displayName, avatarUrl, minutes }];
      }),
    [friends, presences, now],
  );
}

export function useFriendRequests() {
  const requests = useAppStore((state) => state.incomingRequests);
  const accept = useAppStore((state) => state.acceptFriendRequest);
  const decline = useAppStore((state) => state.declineFriendRequest);
  return { requests, accept, decline };
}
