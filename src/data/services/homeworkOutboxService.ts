import { createQueue, type Queue } from '../base/inOrder.ts';
import { readStoredJson, writeStoredJson } from '../device/deviceStorage.ts';

/** The requests about one task that have not ended yet. */
interface Line {
  queue: Queue;
  length: number;
}

/** Prefix of the storage keys that list, for each account, the tasks to send. */
export const UNSENT_HOMEWORK_KEY = 'pultino:unsent_homework:';
/** Here, and not in the records, earlier versions noted which of them seek a class or course. */
const FORMER_SEEKERS_KEY = `${UNSENT_HOMEWORK_KEY}without_group:`;

const lines = new Map<string, Line>();

/**
 * Sends the requests of one task in order. The task's id is stored on the device until the last
 * request has returned true. If it fails, or the app is closed before, `refreshFriendTasks` sends
 * the change again.
 */
export async function sendInOrder(
  userId: string,
  taskId: string,
  send: () => Promise<boolean>,
): Promise<void> {
  const line = lines.get(taskId) ?? { queue: createQueue(), length: 0 };
  lines.set(taskId, line);
  line.length++;
  note(userId, taskId, true);

  const isSent = await line.queue(send).catch((error) => {
    console.warn('sendInOrder error:', error);
    return false;
  });
  if (--line.length > 0) return;
  lines.delete(taskId);
  if (isSent) note(userId, taskId, false);
}

/** The tasks whose shared copy is out of date and not being sent, those of `otherIds` included. */
export function failedTaskIds(userId: string, otherIds: string[] = []): string[] {
  return [...new Set([...unsentIds(userId), ...otherIds])].filter((id) => !lines.has(id));
}

/** Returns the tasks that an earlier version has left without their group, but only once. */
export function takeFormerSeekers(userId: string): string[] {
  const ids = storedIds(FORMER_SEEKERS_KEY + userId);
  if (ids.length > 0) writeStoredJson(FORMER_SEEKERS_KEY + userId, []);
  return ids;
}

function note(userId: string, taskId: string, isListed: boolean): void {
  const others = unsentIds(userId).filter((id) => id !== taskId);
  writeStoredJson(UNSENT_HOMEWORK_KEY + userId, isListed ? [...others, taskId] : others);
}

const unsentIds = (userId: string) => storedIds(UNSENT_HOMEWORK_KEY + userId);

function storedIds(key: string): string[] {
  const ids = readStoredJson(key);
  return Array.isArray(ids) ? ids.filter((id) => typeof id === 'string') : [];
}
