import { useEffect } from 'react';
import { useFeatureFlags } from '#/data/hooks/useFeatureFlags.ts';
import { useAppStore } from '#/data/store/store.ts';
import { fetchFriendsLearningPresence } from './presenceService.ts';
import { usePresenceStore } from './usePresenceStore.ts';

const PRESENCE_POLL_MS = 30_000;

/** Keeps track of which friends are studying. Used once for the whole app. */
export function useFriendsPresence(): void {
  const flags = useFeatureFlags();
  const userId = useAppStore((state) => state.authUser?.id);
  // As text, so that a reload of the same friends doesn't restart the polling.
  const friendIds = useAppStore((state) => state.friends.map((friend) => friend.userId).join());

  usePolledPresence(flags.learningPresence ? userId : undefined, friendIds);
}

function usePolledPresence(userId: string | undefined, friendIds: string): void {
  useEffect(() => {
    if (!userId || !friendIds) return usePresenceStore.setState({ presence: new Map() });
    let isCurrent = true;

    async function poll() {
      if (document.visibilityState === 'hidden') return;
      const rows = await fetchFriendsLearningPresence(friendIds.split(','));
      const presence = new Map(rows.map((row) => [row.userId, row]));
      if (isCurrent) usePresenceStore.setState({ presence });
    }

    void poll();
    const timer = setInterval(poll, PRESENCE_POLL_MS);
    document.addEventListener('visibilitychange', poll);
    return () => {
      isCurrent = false;
      clearInterval(timer);
      document.removeEventListener('visibilitychange', poll);
    };
  }, [userId, friendIds]);
}
