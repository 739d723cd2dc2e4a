import {
  calendarDaysBetween,
  dayKeyToMs,
  relativeDayText,
  WEEKDAY_SHORT,
} from '#/data/base/dates.ts';
import { countOf } from '#/data/base/german.ts';
import type { Holiday, Subject } from '#/data/model/records.ts';
import { nextLessonOf } from '../../questions/answers/lessons.ts';
import type { LessonCalendar } from '../../quickEntry/entryDates.ts';

/** Leaves out what is empty. */
export function joinDetail(...parts: (string | false | null | undefined)[]): string {
  return parts.filter(Boolean).join(' · ');
}

export function dueText(due: number | undefined, now: Date): string {
  if (due === undefined) return 'ohne Datum';
  const days = calendarDaysBetween(due, now);
  const text = relativeDayText(days);
  return days === 0 || days === 1 ? `${text} fällig` : text;
}

export function appointmentDayText(day: number | undefined, now: Date): string {
  if (day === undefined) return '';
  const days = calendarDaysBetween(day, now);
  return days < 0 ? 'vorbei' : relativeDayText(days);
}

/** For holidays that are not over: how far away they are, and on which days. */
export function holidayTexts(
  { startDate, endDate }: Holiday,
  now: Date,
): { when: string; days: string } {
  const [first, last] = [startDate, endDate].map(dayKeyToMs);
  const days = calendarDaysBetween(first, now);
  if (days <= 0) return { when: 'läuft gerade', days: `noch bis ${dayMonthText(last)}` };
  return { when: `in ${countOf(days, 'Tag', 'Tagen')}`, days: dayRangeText(first, last) };
}

/** Such as "Mo 08:00". */
export function nextLessonText(
  subject: Subject,
  calendar: LessonCalendar,
  now: Date,
): string | null {
  const next = nextLessonOf(subject, calendar, now);
  return next && `${WEEKDAY_SHORT[new Date(next.date).getDay()]} ${next.lesson.start}`;
}

function dayRangeText(first: number, last: number): string {
  return first === last ? dayMonthText(first) : `${dayMonthText(first)}–${dayMonthText(last)}`;
}

function dayMonthText(day: number): string {
  const date = new Date(day);
  return `${date.getDate()}.${date.getMonth() + 1}.`;
}
