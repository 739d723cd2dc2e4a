import { useEffect, useMemo, useState } from 'react';
import {
  type ClassJoinRequest,
  decideClassJoin,
  fetchClassJoinRequests,
  ignoreClassJoin,
} from '#/data/services/classRequestService.ts';
import { useAppStore } from '#/data/store/store.ts';
import { isPresenceFresh } from '#/social/presence/friendActivity.ts';
import { usePresenceStore } from '#/social/presence/usePresenceStore.ts';
import type { LiveFriend } from './homeEventTypes.ts';

const NO_REQUESTS: ClassJoinRequest[] = [];

// The data about other pupils for the cards of the home page.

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

/** The requests to join the pupil's class, loaded again whenever the window gets the focus. */
export function useClassJoinRequests() {
  const classId = useAppStore((state) => state.myKlasseId);
  const [requests, setRequests] = useState(NO_REQUESTS);

  useEffect(() => {
    if (!classId) return;
    const listening = new AbortController();
    const load = () =>
      fetchClassJoinRequests(classId).then(
        (open) => listening.signal.aborted || setRequests(open),
        (error) => console.warn('fetchClassJoinRequests error:', error),
      );
    void load();
    addEventListener('focus', load, { signal: listening.signal });
    return () => {
      listening.abort();
      setRequests(NO_REQUESTS);
    };
  }, [classId]);

  /** Declining only hides the request from this pupil: a classmate may still approve it. */
  async function decide(requestId: string, approve: boolean): Promise<void> {
    await (approve ? decideClassJoin(requestId, true) : ignoreClassJoin(requestId));
    setRequests((open) => open.filter(({ id }) => id !== requestId));
  }

  return { requests, decide };
}
