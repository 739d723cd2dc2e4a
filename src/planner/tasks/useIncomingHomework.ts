import { useMemo } from 'react';
import { groupSameHomework, homeworkOfTask, isSameHomework } from '#/data/homework/sameHomework.ts';
import type { FriendTask, Subject, Task } from '#/data/model/records.ts';
import { useAppStore } from '#/data/store/store.ts';

export function useReceivedHomework(): FriendTask[][] {
  const friendTasks = useAppStore((state) => state.friendTasks);
  const dismissedIds = useAppStore((state) => state.dismissedFriendTaskIds);
  const tasks = useAppStore((state) => state.tasks);
  const subjects = useAppStore((state) => state.subjects);
  return useMemo(
    () => receivedHomeworkGroups(friendTasks, dismissedIds, tasks, subjects),
    [friendTasks, dismissedIds, tasks, subjects],
  );
}

/** The received homework that waits for an answer; a group holds the copies of the same work. */
function receivedHomeworkGroups(
  friendTasks: FriendTask[],
  dismissedIds: Set<string>,
  tasks: Task[],
  subjects: Subject[],
): FriendTask[][] {
  const takenOver = tasks
    .filter(({ sharedFrom }) => sharedFrom?.length)
    .map((task) => homeworkOfTask(task, subjects));
  return groupSameHomework(
    friendTasks.filter(
      (shared) =>
        !dismissedIds.has(shared.id) && !takenOver.some((own) => isSameHomework(own, shared)),
    ),
  );
}
