import { useAppStore } from '#/data/store/store.ts';
import { useFriendActivities } from '../presence/useFriendActivities.ts';
import type { ActiveFriend } from './activityLook.ts';

/** The friends in the store's order, each with what they do right now. */
export function useActiveFriends(now: Date): ActiveFriend[] {
  const friends = useAppStore((state) => state.friends);
  const activities = useFriendActivities(now);
  return friends.map((friend) => ({
    friend,
    activity: activities.get(friend.userId) ?? { kind: 'free' },
  }));
}
