import { calendarDaysBetween } from '#/data/base/dates.ts';
import type { Task } from '#/data/model/records.ts';

export type TaskStatus = 'takes-place-today' | 'past' | 'done' | 'overdue' | 'due-today';

/** The status that a task's detail sheet shows, if any. */
export function taskStatus({ kind, done, dueDate }: Task, today: number): TaskStatus | null {
  if (done && kind !== 'termin') return 'done';
  if (typeof dueDate !== 'number') return null;

  const days = calendarDaysBetween(dueDate, today);
  if (days > 0) return null;
  if (kind === 'termin') return days === 0 ? 'takes-place-today' : 'past';
  if (days === 0) return 'due-today';
  // For a task due yesterday, the sheet shows only "gestern", while lists already say "überfällig".
  return days <= -2 ? 'overdue' : null;
}
