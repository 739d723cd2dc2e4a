import { changedFields } from '../base/changedFields.ts';
import { dayStartMs } from '../base/dates.ts';
import type { FriendTask, Subject, TakenOverHomework, Task } from '../model/records.ts';
import type { SharedTask } from '../services/sharedTaskService.ts';
import { type Homework, homeworkOfTask, includesHomework, isSameHomework } from './sameHomework.ts';

export function takenOverFrom(received: FriendTask): TakenOverHomework {
  const { id, title, description, dueDate } = received;
  return { id, title, description, dueDate };
}

/** What its author has corrected since the pupil accepted it, and the task still lacks. */
export function correctionOf(task: Task, received: FriendTask): Partial<TakenOverHomework> | null {
  if (task.takenOver?.id !== received.id) return null;
  const corrected = changedFields(changedFields(takenOverFrom(received), task.takenOver), task);
  return Object.keys(corrected).length > 0 ? corrected : null;
}

/**
 * Whether a task of the pupil includes the received homework. If it already stands for another piece
 * of the same author, which the pupil has answered, this one is not in it.
 */
export function isTaskFor(
  own: Homework,
  received: FriendTask,
  answeredTasks: FriendTask[],
): boolean {
  const isOtherPiece = (other: FriendTask) =>
    other.ownerUserId === received.ownerUserId && !isSameHomework(other, received);
  return (
    isSameHomework(own, received) &&
    includesHomework(own, received) &&
    !answeredTasks.some((other) => isOtherPiece(other) && isSameHomework(own, other))
  );
}

/** The ids of accepted tasks that are still to be done, but that nobody shares any more. */
export function noLongerShared(
  tasks: Task[],
  shared: SharedTask[],
  subjects: Subject[],
  time: number,
): string[] {
  return tasks
    .filter((task) => {
      const { takenOver, done, dueDate = time } = task;
      if (!takenOver || task.shared || done || dueDate < dayStartMs(time)) return false;
      const own = homeworkOfTask(task, subjects);
      return !shared.some((other) => other.id === takenOver.id || isSameHomework(other, own));
    })
    .map(({ id }) => id);
}
