import { useAppStore } from '#/data/store/store.ts';
import type { ClassJoinRequest, LiveFriend } from './homeEventTypes.ts';

// What other pupils add to the home page. The cards stand; each source is connected here alone.

const NO_LIVE_FRIENDS: LiveFriend[] = [];
const NO_CLASS_REQUESTS: ClassJoinRequest[] = [];

/**
 * The friends who study right now. Waits for the presence store: with the flag `learningPresence`,
 * the first name and minutes of each friend who was seen less than 90 seconds before `now`.
 */
export function useLiveFriends(_now: Date): LiveFriend[] {
  return NO_LIVE_FRIENDS;
}

/** The answers wait for the store's `acceptFriendRequest` and `declineFriendRequest`. */
export function useFriendRequests() {
  const requests = useAppStore((state) => state.incomingRequests);
  return { requests, accept: notConnected, decline: notConnected };
}

/**
 * Who asks to join the pupil's class. Waits for the groups service: load on mounting and on every
 * window focus; a yes is `decideClassJoin(id, true)`, a no only `ignoreClassJoin(id)`.
 */
export function useClassJoinRequests() {
  const decide: (requestId: string, approve: boolean) => Promise<void> = notConnected;
  return { requests: NO_CLASS_REQUESTS, decide };
}

async function notConnected(_requestId: string): Promise<void> {
  throw new Error('Das geht gerade noch nicht.');
}
