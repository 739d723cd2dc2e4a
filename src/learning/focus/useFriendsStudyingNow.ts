import { useFeatureFlags } from '#/data/hooks/useFeatureFlags.ts';
import type { Friend } from '#/data/model/friendTypes.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useNow } from '#/shell/hooks/useNow.ts';
import { isPresenceFresh, type LearningPresence } from '#/social/presence/friendActivity.ts';
import { usePresenceStore } from '#/social/presence/usePresenceStore.ts';

export interface StudyingFriend {
  friend: Friend;
  presence: LearningPresence;
}

/** In the order of the friends list. */
export function useFriendsStudyingNow(): StudyingFriend[] {
  const { learningPresence } = useFeatureFlags();
  const friends = useAppStore((state) => state.friends);
  const presences = usePresenceStore((state) => state.presence);
  const time = useNow();
  if (!learningPresence) return [];

  return friends.flatMap((friend) => {
    const presence = presences.get(friend.userId);
    return presence && isPresenceFresh(presence, time) ? [{ friend, presence }] : [];
  });
}
