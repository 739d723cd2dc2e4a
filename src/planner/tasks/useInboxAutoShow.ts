import { useEffect } from 'react';
import { useAppStore } from '#/data/store/store.ts';
import { hasUnseenInboxIds, markInboxIdsSeen } from './seenInboxService.ts';
import { useShowTasksStore } from './useShowTasksStore.ts';

/**
 * Opens the tasks column for new received homework, and marks this homework as seen. Both happen
 * only while the planner is shown: on other pages, `AtRest` hides it and stops its effects.
 */
export function useInboxAutoShow(): void {
  const friendTasks = useAppStore((state) => state.friendTasks);
  const dismissedIds = useAppStore((state) => state.dismissedFriendTaskIds);

  useEffect(() => {
    const ids = friendTasks.map(({ id }) => id).filter((id) => !dismissedIds.has(id));
    if (ids.length === 0) return;
    if (hasUnseenInboxIds(ids)) useShowTasksStore.getState().setShowTasks(true);
    markInboxIdsSeen(ids);
  }, [friendTasks, dismissedIds]);
}
