import { useMemo } from 'react';
import type { FriendTask } from '#/data/model/records.ts';
import { useAppStore } from '#/data/store/store.ts';
import { incomingHomeworkGroups } from './incomingHomework.ts';

export function useIncomingHomework(): FriendTask[][] {
  const friendTasks = useAppStore((state) => state.friendTasks);
  const dismissedIds = useAppStore((state) => state.dismissedFriendTaskIds);
  const tasks = useAppStore((state) => state.tasks);
  const subjects = useAppStore((state) => state.subjects);
  return useMemo(
    () => incomingHomeworkGroups(friendTasks, dismissedIds, tasks, subjects),
    [friendTasks, dismissedIds, tasks, subjects],
  );
}
