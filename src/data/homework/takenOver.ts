import { changedFields } from '../base/changedFields.ts';
import type { FriendTask, TakenOverHomework, Task } from '../model/records.ts';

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
