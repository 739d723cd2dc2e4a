import { calendarDaysBetween } from '#/data/base/dates.ts';
import type { Task } from '#/data/model/records.ts';
import { openTasksByDueDate } from '../tasks/taskLists.ts';

const DAYS_AHEAD = 3;
const MAX_TASKS = 6;

/** The few open tasks that matter in the next days, those without a date last. */
export function tasksDueSoon(tasks: Task[], today: number): Task[] {
  return openTasksByDueDate(tasks)
    .filter(
      ({ dueDate }) => dueDate === undefined || calendarDaysBetween(dueDate, today) <= DAYS_AHEAD,
    )
    .slice(0, MAX_TASKS);
}
