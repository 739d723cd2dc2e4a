import { useMemo } from 'react';
import { useIsHoliday } from '#/data/hooks/useRegionHolidays.ts';
import { useAppStore } from '#/data/store/store.ts';
import { type FriendActivity, friendActivityStatus } from './friendActivity.ts';
import { useFriendDetails } from './useFriendDetails.ts';
import { usePresenceStore } from './usePresenceStore.ts';

const REFRESH_MS = 30_000;

/** What each friend does right now, by user id. */
export function useFriendActivities(now: Date): Map<string, FriendActivity> {
  useFriendDetails();
  const friends = useAppStore((state) => state.friends);
  const mySubjects = useAppStore((state) => state.subjects);
  const presence = usePresenceStore((state) => state.presence);
  const schedules = usePresenceStore((state) => state.schedules);
  const isHoliday = useIsHoliday(now);
  const tick = Math.floor(now.getTime() / REFRESH_MS);

  // biome-ignore lint/correctness/useExhaustiveDependencies: `tick` limits how often the passing time triggers this
  return useMemo(() => {
    const activityOf = (userId: string) =>
      friendActivityStatus({
        presence: presence.get(userId),
        schedule: schedules.get(userId),
        mySubjects,
        now,
        isHoliday,
      });
    return new Map(friends.map(({ userId }) => [userId, activityOf(userId)]));
  }, [friends, mySubjects, presence, schedules, isHoliday, tick]);
}
