import { createQueue, type Queue } from '../base/inOrder.ts';
import { readStoredJson, writeStoredJson } from '../device/deviceStorage.ts';

/** The requests about one task that have not ended yet. */
interface Line {
  queue: Queue;
  length: number;
}

/** Prefix of the storage keys that list, for each account, the tasks to send. */
export const UNSENT_HOMEWORK_KEY = 'pultino:unsent_homework:';
/** Of these tasks, those whose class or course is yet to be found. */
const WITHOUT_GROUP_KEY = `${UNSENT_HOMEWORK_KEY}without_group:`;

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
  note(userId, taskId, { isUnsent: true, needsGroup: seeksGroup(userId, taskId) });

  const isSent = await line.queue(send).catch((error) => {
    console.warn('sendInOrder error:', error);
    return false;
  });
  if (--line.length > 0) return;
  lines.delete(taskId);
  if (isSent) note(userId, taskId, { isUnsent: false, needsGroup: false });
}

/** The tasks whose shared copy is out of date and not being sent. */
export function failedTaskIds(userId: string): string[] {
  return (storedIds(UNSENT_HOMEWORK_KEY + userId) ?? []).filter((id) => !lines.has(id));
}

/** Whether the class or course for a shared task is yet to be found. */
export function seeksGroup(userId: string, taskId: string): boolean {
  return idsWithoutGroup(userId).includes(taskId);
}

/** If the app is closed before the group is found, `refreshFriendTasks` looks for it again. */
export function noteSeeksGroup(userId: string, taskId: string): void {
  note(userId, taskId, { isUnsent: true, needsGroup: true });
}

function note(
  userId: string,
  taskId: string,
  { isUnsent, needsGroup }: { isUnsent: boolean; needsGroup: boolean },
): void {
  const withId = (ids: string[], isListed: boolean) => {
    const others = ids.filter((id) => id !== taskId);
    return isListed ? [...others, taskId] : others;
  };
  writeStoredJson(WITHOUT_GROUP_KEY + userId, withId(idsWithoutGroup(userId), needsGroup));
  writeStoredJson(
    UNSENT_HOMEWORK_KEY + userId,
    withId(storedIds(UNSENT_HOMEWORK_KEY + userId) ?? [], isUnsent),
  );
}

/** Earlier versions stored only what is unsent, and looked for the group of all that had none. */
function idsWithoutGroup(userId: string): string[] {
  return storedIds(WITHOUT_GROUP_KEY + userId) ?? storedIds(UNSENT_HOMEWORK_KEY + userId) ?? [];
}

function storedIds(key: string): string[] | null {
  const ids = readStoredJson(key);
  return Array.isArray(ids) ? ids.filter((id) => typeof id === 'string') : null;
}
