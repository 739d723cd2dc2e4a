import {
  addDays,
  calendarDaysBetween,
  dayKeyToMs,
  formatDate,
  startOfWeek,
  timeToMinutes,
} from '#/data/base/dates.ts';
import { firstSchoolDayAfter } from '#/data/calendar/schoolDays.ts';
import type { Holiday, Lesson } from '#/data/model/records.ts';
import { shortMonthName } from '../month/months.ts';

const SHORTEST_LESSON_MIN = 15;
/** Keeps a week of few lessons from being drawn as a few huge blocks. */
const SHORTEST_RANGE_MIN = 225;
const EMPTY_WEEK_RANGE: TimeRange = { start: 480, end: 780 };

/** Minutes after midnight. */
interface TimeRange {
  start: number;
  end: number;
}

/** The Monday of the week that is `weeks` after the week of `day`, or before it if negative. */
export function mondayAt(day: number, weeks: number): number {
  return addDays(startOfWeek(day), 7 * weeks).getTime();
}

/** By ISO 8601: a week belongs to the year of its Thursday. */
export function isoWeekNumber(date: Date): number {
  const thursday = addDays(startOfWeek(date), 3);
  return Math.floor(calendarDaysBetween(thursday, new Date(thursday.getFullYear(), 0, 1)) / 7) + 1;
}

export function weekName(monday: number, isThisWeek: boolean): string {
  return isThisWeek ? 'Diese Woche' : `KW ${isoWeekNumber(new Date(monday))}`;
}

/** Monday to Friday, such as "4.–8. Mai" or "27. Apr–1. Mai". */
export function schoolWeekText(monday: number): string {
  const first = new Date(monday);
  const friday = addDays(monday, 4);
  const month = first.getMonth() === friday.getMonth() ? '' : ` ${shortMonthName(first)}`;
  return `${first.getDate()}.${month}–${friday.getDate()}. ${shortMonthName(friday)}`;
}

/** The times of the lesson, with an end late enough for a visible block. */
export function lessonRange(lesson: Pick<Lesson, 'start' | 'end'>): TimeRange {
  const start = timeToMinutes(lesson.start);
  return { start, end: Math.max(start + SHORTEST_LESSON_MIN, timeToMinutes(lesson.end)) };
}

/** The time scale that all days of a week share. */
export function weekTimeRange(lessons: Pick<Lesson, 'start' | 'end'>[]): TimeRange {
  if (lessons.length === 0) return EMPTY_WEEK_RANGE;
  const ranges = lessons.map(lessonRange);
  const start = Math.min(...ranges.map((range) => range.start));
  return { start, end: Math.max(start + SHORTEST_RANGE_MIN, ...ranges.map(({ end }) => end)) };
}

export function holidayEndText(holiday: Holiday, holidays: Holiday[]): string {
  const dayText = (dayKey: string) =>
    formatDate(dayKeyToMs(dayKey), { weekday: 'short', day: 'numeric', month: 'long' });
  try {
    return `Weiter geht's am ${dayText(firstSchoolDayAfter(holiday, holidays))}`;
  } catch {
    return `Ferien bis ${dayText(holiday.endDate)}`;
  }
}
