import { subscribeFriendships } from '#/data/services/friendshipService.ts';

/** Changes that arrive together, such as both channels connecting, cause one reload. */
const BURST_PAUSE_MS = 200;

/** Loads the friends now and after every change; returns what ends that. */
export function followFriends(loadFriends: () => Promise<void>): () => void {
  let timer: ReturnType<typeof setTimeout> | undefined;
  void loadFriends();
  const unsubscribe = subscribeFriendships(() => {
    clearTimeout(timer);
    timer = setTimeout(loadFriends, BURST_PAUSE_MS);
  });
  return () => {
    unsubscribe();
    clearTimeout(timer);
  };
}
