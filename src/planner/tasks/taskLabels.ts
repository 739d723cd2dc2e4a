import { calendarDaysBetween, formatDate, WEEKDAY_SHORT } from '#/data/base/dates.ts';

/** It may also have left the class with its author. */
export const UNSHARED_TEXT = 'Das wird nicht mehr geteilt. Frag nach, ob es noch gilt.';

export interface DueLabel {
  text: string;
  tone: 'today' | 'tomorrow' | 'soon' | 'far';
}

export function taskDueLabel(dueDate: number | null | undefined, now: number): DueLabel | null {
  if (typeof dueDate !== 'number') return null;
  const days = calendarDaysBetween(dueDate, now);
  if (days < 0) return { text: 'überfällig', tone: 'today' };
  if (days === 0) return { text: 'heute', tone: 'today' };
  if (days === 1) return { text: 'morgen', tone: 'tomorrow' };
  if (days < 7) return { text: WEEKDAY_SHORT[new Date(dueDate).getDay()], tone: 'soon' };
  return { text: `in ${days} Tagen`, tone: 'far' };
}

export function taskDoneLabel(doneAt: number | null | undefined, now: number): string {
  if (typeof doneAt !== 'number') return 'erledigt';
  const days = calendarDaysBetween(now, doneAt);
  if (days <= 0) return 'erledigt heute';
  if (days === 1) return 'erledigt gestern';
  return `erledigt am ${formatDate(doneAt, { day: 'numeric', month: 'short' })}`;
}
