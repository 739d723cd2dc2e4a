import { db } from '../../clients/database.ts';
import type { Task } from '../../model/records.ts';
import { getState, setState } from '../core/state.ts';
import { failedTaskIds, sendInOrder } from './homeworkOutbox.ts';

const sharedHomework = () => import('./sharedHomework.ts');

let refreshing: Promise<void> | null = null;
let isRefreshOutdated = false;

/** Sends homework to classmates and friends, and fetches theirs. None of these actions fails. */
export const sharedHomeworkActions = {
  publishTask: (task: Task) => send(task.id, async () => ({ ...task, shared: true })),
  unpublishTask: (taskId: string) => send(taskId, async () => undefined),

  /**
   * Reads the class and the received homework again, and retries what could not be sent. Calls
   * during a refresh share one follow-up.
   */
  refreshFriendTasks(): Promise<void> {
    const userId = getState().authUser?.id;
    for (const id of userId ? failedTaskIds(userId) : []) void send(id, () => db.tasks.get(id));
    isRefreshOutdated = true;
    refreshing ??= refreshUntilCurrent();
    return refreshing;
  },
};

/** Brings the shared copy in line with the task; no task, or an unshared one, withdraws it. */
async function send(taskId: string, read: () => Promise<Task | undefined>): Promise<void> {
  const userId = getState().authUser?.id;
  if (!userId) return;
  await sendInOrder(userId, taskId, async () => {
    const [{ sendSharedCopy }, task] = await Promise.all([sharedHomework(), read()]);
    return getState().authUser?.id === userId && sendSharedCopy(taskId, task);
  });
}

async function refreshUntilCurrent(): Promise<void> {
  setState({ friendTasksLoading: true });
  do {
    isRefreshOutdated = false;
    try {
      await (await sharedHomework()).readReceivedHomework();
    } catch (error) {
      console.warn('refreshFriendTasks failed:', error);
    }
  } while (isRefreshOutdated);
  refreshing = null;
  setState({ friendTasksLoading: false });
}
