import {
  addDays,
  calendarDaysBetween,
  formatDate,
  monthNumber,
  startOfWeek,
  WEEKDAY_SHORT,
} from '#/data/base/dates.ts';
import { holidayForDay } from '#/data/calendar/dayResolution.ts';
import { schoolHolidaysOf } from '#/data/calendar/holidays.ts';
import { weeksBetween } from '#/data/calendar/weekRotation.ts';
import type { Grade, Holiday } from '#/data/model/records.ts';

/** At least this many tests within `WAVE_DAYS` days are a wave. */
const WAVE_TESTS = 3;
const WAVE_DAYS = 5;

/** A `monthNumber`. Adding 1 gives the next month, even at the end of a year. */
export type MonthKey = number;

export function firstOfMonth(month: MonthKey): Date {
  return new Date(Math.floor(month / 12), month % 12, 1);
}

/** "März 2026" */
export function monthTitle(month: MonthKey): string {
  return formatDate(firstOfMonth(month), { month: 'long', year: 'numeric' });
}

/** Always three letters, which the browser's short names are not. */
export function shortMonthName(date: Date): string {
  return formatDate(date, { month: 'long' }).slice(0, 3);
}

/** The Monday on or before the first of the month. */
export function monthFirstWeekStart(month: MonthKey): number {
  return startOfWeek(firstOfMonth(month)).getTime();
}

/** Where the month and `radius` months on each side begin, in weeks from the month's first week. */
export function monthWeekOffsets(month: MonthKey, radius: number): number[] {
  return Array.from({ length: 2 * radius + 1 }, (_, index) =>
    weeksBetween(monthFirstWeekStart(month), monthFirstWeekStart(month + index - radius)),
  );
}

/** The month's first day in the school holidays, such as "Herbstferien · ab Mo 27. Okt". */
export function monthHolidayText(month: MonthKey, holidays: Holiday[]): string | null {
  const schoolHolidays = schoolHolidaysOf(holidays);
  const end = firstOfMonth(month + 1);
  for (let date = firstOfMonth(month); date < end; date = addDays(date, 1)) {
    const holiday = holidayForDay(schoolHolidays, date);
    if (!holiday) continue;
    const weekday = WEEKDAY_SHORT[date.getDay()];
    return `${holiday.name} · ab ${weekday} ${date.getDate()}. ${shortMonthName(date)}`;
  }
  return null;
}

export function pendingTestsOfMonth(grades: Grade[], month: MonthKey): Grade[] {
  return grades.filter(({ isPending, date }) => isPending && monthNumber(date) === month);
}

/** The days of the wave with the most tests, such as "12.–15."; null without a wave. */
export function findExamWave(tests: Pick<Grade, 'date'>[]): string | null {
  const dates = tests.map(({ date }) => date).sort((a, b) => a - b);
  let wave: number[] = [];
  for (const [index, first] of dates.entries()) {
    const run = dates.slice(index).filter((date) => calendarDaysBetween(date, first) < WAVE_DAYS);
    if (run.length > wave.length) wave = run;
  }
  if (wave.length < WAVE_TESTS) return null;
  return `${new Date(wave[0]).getDate()}.–${new Date(wave[wave.length - 1]).getDate()}.`;
}
