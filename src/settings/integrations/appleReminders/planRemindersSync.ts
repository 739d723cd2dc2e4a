import { dayStartMs } from '#/data/base/dates.ts';
import type { Subject, Task } from '#/data/model/records.ts';
import { findSubjectInText } from '#/data/subjects/findSubject.ts';
import type { ReminderUpsert, RemoteReminder } from './remindersPlugin.ts';

const BINDING_TAGS = /\[pultino:id=[^\]]*\]/g;

/** The state of a task when the app and Apple's list were last synchronised. */
interface RemindersSnapshotEntry {
  /** Empty until the reminder has been created in Apple's list, which gives it its id. */
  appleReminderId: string;
  done: boolean;
  lastModified: number;
  title: string;
  dueDate?: number;
}

/** The last synchronised states, by the id of the task. */
export type RemindersSnapshot = Record<string, RemindersSnapshotEntry>;

export interface RemindersSyncPlan {
  toDeleteRemoteReminderIds: string[];
  toDeletePultinoTaskIds: string[];
  toUpsertToRemote: ReminderUpsert[];
  toUpdateInPultino: { id: string; patch: Partial<Task> }[];
  toCreateInPultino: { task: Omit<Task, 'id' | 'createdAt'>; appleReminderId: string }[];
  nextSnapshot: RemindersSnapshot;
}

interface RemindersSyncInput {
  pultinoTasks: Task[];
  remoteReminders: RemoteReminder[];
  snapshot: RemindersSnapshot;
  activeSubjects: Subject[];
  now: number;
}

interface TaskOutcome {
  entry: RemindersSnapshotEntry;
  patch: Partial<Task>;
  upsert?: ReminderUpsert;
}

/** Plans the changes by comparing tasks and reminders with the last synchronised state. */
export function planRemindersSync(input: RemindersSyncInput): RemindersSyncPlan {
  const { pultinoTasks: tasks, remoteReminders: reminders, snapshot, activeSubjects, now } = input;
  const remindersById = new Map<string | undefined, RemoteReminder>(
    reminders.map((reminder) => [reminder.reminderId, reminder]),
  );
  const remindersByTask = new Map(reminders.map((reminder) => [reminder.pultinoTaskId, reminder]));
  const taskIds = new Set(tasks.map(({ id }) => id));
  const carriedIds = new Set(tasks.map(({ appleReminderId }) => appleReminderId));
  const plan: RemindersSyncPlan = {
    toDeleteRemoteReminderIds: [],
    toDeletePultinoTaskIds: [],
    toUpsertToRemote: [],
    toUpdateInPultino: [],
    toCreateInPultino: reminders
      .filter(({ pultinoTaskId, reminderId }) => !pultinoTaskId && !carriedIds.has(reminderId))
      .map((reminder) => ({
        task: taskFromReminder(reminder, activeSubjects, now),
        appleReminderId: reminder.reminderId,
      })),
    nextSnapshot: {},
  };

  for (const [taskId, { appleReminderId }] of Object.entries(snapshot)) {
    const hasReminder = remindersById.has(appleReminderId);
    if (taskIds.has(taskId)) {
      if (!hasReminder && !remindersByTask.has(taskId)) plan.toDeletePultinoTaskIds.push(taskId);
    } else if (hasReminder && !carriedIds.has(appleReminderId)) {
      plan.toDeleteRemoteReminderIds.push(appleReminderId);
    }
  }

  for (const task of tasks.filter(({ id }) => !plan.toDeletePultinoTaskIds.includes(id))) {
    const reminder = remindersById.get(task.appleReminderId) ?? remindersByTask.get(task.id);
    const { entry, patch, upsert } = compare(task, reminder, snapshot[task.id], now);
    plan.nextSnapshot[task.id] = entry;
    if (Object.keys(patch).length > 0) plan.toUpdateInPultino.push({ id: task.id, patch });
    if (upsert) plan.toUpsertToRemote.push(upsert);
  }
  return plan;
}

export function snapshotEntry(
  { done, title, dueDate }: Task,
  appleReminderId: string,
  lastModified: number,
): RemindersSnapshotEntry {
  return { appleReminderId, done, lastModified, title, dueDate };
}

function compare(
  task: Task,
  reminder: RemoteReminder | undefined,
  agreed: RemindersSnapshotEntry | undefined,
  now: number,
): TaskOutcome {
  const taskTime = task.updatedAt ?? task.createdAt;
  const upsert = upsertOf(task, taskTime);
  if (!reminder) {
    return { entry: snapshotEntry(task, task.appleReminderId ?? '', taskTime), patch: {}, upsert };
  }

  const { reminderId: appleReminderId, lastModifiedDate: reminderTime = 0 } = reminder;
  const binding = task.appleReminderId === appleReminderId ? {} : { appleReminderId };
  if (reminderTime > taskTime && (!agreed || reminderTime > agreed.lastModified)) {
    const patch = { ...changesInApple(task, reminder, now), ...binding };
    return { entry: snapshotEntry({ ...task, ...patch }, appleReminderId, reminderTime), patch };
  }
  if (taskTime > reminderTime || !agreed || task.done !== reminder.isCompleted) {
    const entry = snapshotEntry(task, appleReminderId, taskTime);
    return { entry, patch: binding, upsert: { ...upsert, appleReminderId } };
  }
  return { entry: snapshotEntry(task, appleReminderId, reminderTime), patch: binding };
}

function changesInApple(task: Task, reminder: RemoteReminder, now: number): Partial<Task> {
  const { isCompleted, title, dueDate } = reminder;
  return {
    ...(isCompleted !== task.done && completionOf(reminder, now)),
    ...(title && title !== task.title && { title }),
    ...(dueDate != null && dueDate !== task.dueDate && dueOf(reminder)),
  };
}

function completionOf({ isCompleted, completionDate }: RemoteReminder, now: number) {
  return { done: isCompleted, doneAt: isCompleted ? (completionDate ?? now) : undefined };
}

function dueOf({ dueDate, isAllDay }: RemoteReminder) {
  return { dueDate, reminder: isAllDay ? undefined : dueDate };
}

function upsertOf(task: Task, updatedAt: number): ReminderUpsert {
  const { id, title, description: notes, dueDate, reminder, done: isCompleted } = task;
  // Moving a task to another day in the app sets `dueDate` to midnight, but keeps `reminder`.
  // In Apple's list, such a task has a day but no time.
  const isMoved = reminder !== dueDate && dueDate === dayStartMs(dueDate ?? 0);
  return { id, title, notes, dueDate, isAllDay: !reminder || isMoved, isCompleted, updatedAt };
}

function taskFromReminder(
  reminder: RemoteReminder,
  subjects: Subject[],
  now: number,
): Omit<Task, 'id' | 'createdAt'> {
  const { title, notes } = reminder;
  return {
    title,
    description: notes?.replace(BINDING_TAGS, '').trim(),
    subjectId: findSubjectInText(title, subjects)?.id,
    ...dueOf(reminder),
    ...completionOf(reminder, now),
    kind: 'hausaufgabe',
    priority: 2,
  };
}
