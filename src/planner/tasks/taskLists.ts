import type { Task } from '#/data/model/records.ts';

/** What is still to do, by due date, undated last. Appointments are left out. */
export function openTasksByDueDate(tasks: Task[]): Task[] {
  const dueOf = (task: Task) => task.dueDate ?? Number.MAX_SAFE_INTEGER;
  return tasks
    .filter(({ done, kind }) => !done && kind !== 'termin')
    .sort((a, b) => dueOf(a) - dueOf(b));
}

export function doneTasksNewestFirst(tasks: Task[]): Task[] {
  const timeOf = (task: Task) => task.doneAt ?? task.updatedAt ?? 0;
  return tasks
    .filter(({ done, kind }) => done && kind !== 'termin')
    .sort((a, b) => timeOf(b) - timeOf(a));
}
