import { useEffect } from 'react';
import { useAppStore } from '#/data/store/store.ts';
import { hasUnseenInboxIds, markInboxIdsSeen } from './seenInboxService.ts';
import { useShowTasksStore } from './useShowTasksStore.ts';

/**
 * New received homework opens the tasks column. It is only marked as seen while the planner is
 * shown, because a hidden page runs no effects.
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
