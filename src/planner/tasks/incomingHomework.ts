import { groupSameHomework, homeworkOfTask, isSameHomework } from '#/data/homework/sameHomework.ts';
import type { FriendTask, Subject, Task } from '#/data/model/records.ts';

/** The shared homework that waits for an answer; a group holds the copies of the same work. */
export function incomingHomeworkGroups(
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
