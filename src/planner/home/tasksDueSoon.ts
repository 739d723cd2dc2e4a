import { calendarDaysBetween } from '#/data/base/dates.ts';
import type { DueDayOf } from '#/data/calendar/dueDays.ts';
import type { Task } from '#/data/model/records.ts';

const DAYS_AHEAD = 3;
const MAX_TASKS = 6;

/**
 * Picks a few of the open tasks and keeps their order. All tasks due today or tomorrow are picked.
 * Overdue tasks, undated ones and those of the following days fill the remaining places.
 */
export function tasksDueSoon(open: Task[], today: number, dueDayOf: DueDayOf): Task[] {
  const daysLeft = (dueDay: number | undefined) =>
    dueDay === undefined ? null : calendarDaysBetween(dueDay, today);
  const isPressing = (task: Task) => [0, 1].includes(daysLeft(dueDayOf(task)) ?? -1);
  const room = MAX_TASKS - open.filter(isPressing).length;
  const others = open
    .filter((task) => !isPressing(task) && (daysLeft(task.dueDate) ?? 0) <= DAYS_AHEAD)
    .slice(0, Math.max(0, room));
  return open.filter((task) => isPressing(task) || others.includes(task));
}
