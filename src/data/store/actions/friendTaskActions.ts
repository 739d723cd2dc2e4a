import { homeworkOfTask, isSameHomework } from '../../homework/sameHomework.ts';
import type { FriendTask, Task } from '../../model/records.ts';
import { findSubjectByName } from '../../subjects/findSubject.ts';
import { changeRecords } from '../core/changeRecords.ts';
import { getState } from '../core/state.ts';
import { storedSettings } from '../core/storedRecords.ts';
import type { AppData } from '../core/types.ts';

/** What the pupil does with the homework that friends and classmates share. */
export const receivedHomeworkActions = {
  acceptFriendTask,
  attachFriendTaskToOwn,
  dismissFriendTask,
};

/** The ids are stored in the settings, so that they outlast a restart and reach other devices. */
async function dismissFriendTask(idOrIds: string | string[]): Promise<void> {
  const ids = [idOrIds].flat();
  await changeRecords([], async () => {
    const current = await storedSettings();
    const dismissed = current.dismissedFriendTaskIds;
    if (ids.every((id) => dismissed.includes(id))) return null;
    const dismissedFriendTaskIds = [...new Set([...dismissed, ...ids])];
    return { settings: { ...current, dismissedFriendTaskIds }, sendsSettings: true };
  });
}

async function attachFriendTaskToOwn(received: FriendTask, taskId: string): Promise<void> {
  const own = getState().tasks.find(({ id }) => id === taskId);
  if (!own) return;
  const copies = matchingFriendTasks(getState(), received);
  await getState().updateTask(taskId, { sharedFrom: ownerNames(copies, own.sharedFrom) });
  await dismissFriendTask(copies.map(({ id }) => id));
}

/** Adds it to the pupil's own tasks, unless the same homework is among them already. */
async function acceptFriendTask(received: FriendTask): Promise<void> {
  const own = findMatchingOwnTask(getState(), received);
  if (own) return attachFriendTaskToOwn(received, own.id);

  const { title, description, kind, dueDate, subjectName } = received;
  const copies = matchingFriendTasks(getState(), received);
  await getState().addTask({
    title,
    description,
    kind,
    dueDate,
    subjectId: findSubjectByName(subjectName, getState().subjects)?.id,
    done: false,
    priority: 2,
    shared: false,
    sharedFrom: ownerNames(copies),
  });
  await dismissFriendTask(copies.map(({ id }) => id));
}

function matchingFriendTasks(state: AppData, received: FriendTask): FriendTask[] {
  return state.friendTasks.filter(
    (other) =>
      !state.dismissedFriendTaskIds.has(other.id) &&
      (other.id === received.id || isSameHomework(received, other)),
  );
}

function findMatchingOwnTask(state: AppData, received: FriendTask): Task | undefined {
  return state.tasks.find(
    (task) => !task.done && isSameHomework(homeworkOfTask(task, state.subjects), received),
  );
}

function ownerNames(copies: FriendTask[], known: string[] = []): string[] {
  return [...new Set([...known, ...copies.map(({ ownerName }) => ownerName)])].filter(Boolean);
}
