import {
  addDays,
  calendarDaysBetween,
  dayKeyToMs,
  relativeDayText,
  WEEKDAY_SHORT,
} from '#/data/base/dates.ts';
import { countOf } from '#/data/base/german.ts';
import { lessonsOnDay } from '#/data/calendar/dayTimeline.ts';
import type { WeekResolver } from '#/data/calendar/weekRotation.ts';
import type { Holiday, Lesson } from '#/data/model/records.ts';

/** Finds even a lesson of every eighth week, with the summer holidays in between. */
const SEARCH_DAYS = 120;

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

/** The first lesson from today on, such as "Mo 08:00"; it may be over already, or cancelled. */
export function nextLessonText(
  lessons: Lesson[],
  subjectId: string,
  now: Date,
  resolveWeek?: WeekResolver,
): string | null {
  const ofSubject = lessons.filter((lesson) => lesson.subjectId === subjectId);
  for (let days = 0; days < SEARCH_DAYS; days++) {
    const [next] = lessonsOnDay(ofSubject, addDays(now, days), resolveWeek).sort((a, b) =>
      a.start.localeCompare(b.start),
    );
    if (next) return `${WEEKDAY_SHORT[next.weekday]} ${next.start}`;
  }
  return null;
}

function dayRangeText(first: number, last: number): string {
  return first === last ? dayMonthText(first) : `${dayMonthText(first)}–${dayMonthText(last)}`;
}

function dayMonthText(day: number): string {
  const date = new Date(day);
  return `${date.getDate()}.${date.getMonth() + 1}.`;
}
