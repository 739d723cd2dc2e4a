import { timeToMinutes } from '#/data/base/dates.ts';
import type { Subject } from '#/data/model/records.ts';

export const WIDGET_SUBJECT_COLOR = '#3b82f6';

const MONTHS = [
  'Jan',
  'Feb',
  'März',
  'Apr',
  'Mai',
  'Juni',
  'Juli',
  'Aug',
  'Sept',
  'Okt',
  'Nov',
  'Dez',
];

/** Formats a date like "5. Jan". */
export function dayAndMonth(date: Date): string {
  return `${date.getDate()}. ${MONTHS[date.getMonth()]}`;
}

export function shortName({ short, name }: Subject): string {
  return short || name.slice(0, 2).toUpperCase();
}

/** Epoch seconds of a time on a day. The time is HH:MM, and 24:00 is the end of the day. */
export function epochSeconds(day: Date, time: string): number {
  return new Date(day).setHours(0, timeToMinutes(time), 0, 0) / 1000;
}
