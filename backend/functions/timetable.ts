import * as v from 'valibot';
import { calendarDaysBetween, dayKeyToMs } from '../../src/data/base/dates.ts';
import { OptionalText, orAbsent } from '../../src/data/base/valueSchemas.ts';
import { type LessonDay, lessonDaysFrom } from '../../src/data/calendar/lessonDays.ts';
import { createWeekResolver } from '../../src/data/calendar/weekRotation.ts';
import { type Holiday, LESSON_CHANGE_KINDS, type Region } from '../../src/data/model/records.ts';
import { daysAfter } from './ai/calendar.ts';
import { Moment, type YearRecord } from './readRows.ts';
import { KnownRegion } from './schoolHolidays.ts';
import { schoolDayOf } from './schoolTime.ts';

/** In the upper school, one record covers two years. */
const MAX_DAYS_OF_SCHOOL_YEAR = 3 * 366;

/** Clients could store a rotation anchor for which the holidays of 1,000 years would be read. */
const MAX_YEARS_TO_ANCHOR = 5;

const ClockTime = v.pipe(v.string(), v.isoTime());

export const LessonRecord = v.object({
  id: v.string(),
  subjectId: v.string(),
  schoolYearId: v.nullish(v.string()),
  weekday: v.picklist([0, 1, 2, 3, 4, 5, 6]),
  start: ClockTime,
  end: ClockTime,
  room: v.nullish(v.string()),
  weeks: v.nullish(v.array(v.string()), []),
  upperPeriod: v.nullish(v.string()),
});

export type LessonRecord = v.InferOutput<typeof LessonRecord>;

export const LessonChangeRecord = v.object({
  id: v.string(),
  lessonId: v.string(),
  date: Moment,
  kind: v.picklist(LESSON_CHANGE_KINDS),
  subjectId: OptionalText,
  room: OptionalText,
  start: orAbsent(ClockTime),
  end: orAbsent(ClockTime),
  source: v.optional(v.string()),
  createdAt: v.optional(v.number()),
  updatedAt: v.optional(v.number()),
});

/** Which days or lessons the pupil misses. */
export const AbsenceDays = v.object({
  scope: v.fallback(v.picklist(['day', 'lessons']), 'lessons'),
  startDate: v.fallback(Moment, 0),
  endDate: v.fallback(Moment, 0),
  missed: v.fallback(
    v.array(v.object({ date: Moment, subjectId: v.string(), start: v.string(), end: v.string() })),
    [],
  ),
});

const ActiveRotation = v.object({
  weeks: v.pipe(
    v.array(v.object({ id: v.string(), name: v.fallback(v.string(), '') })),
    v.minLength(2),
  ),
  pattern: v.pipe(v.array(v.string()), v.nonEmpty()),
  anchorMonday: v.pipe(v.string(), v.isoDate()),
  anchorIndex: v.pipe(v.number(), v.integer()),
  skipHolidayWeeks: v.fallback(v.boolean(), false),
});

/** Returns the holidays of the calendar years from `firstYear` to `lastYear`, both included. */
export type HolidayReader = (
  region: Region,
  firstYear: number,
  lastYear: number,
) => Promise<Holiday[]>;

/** The settings as clients store them, unchecked. */
interface TimetableSettings {
  weekRotation?: unknown;
  region?: unknown;
}

/** Each day from `from` to `to`, both included, with its rotation week and whether it is free. */
export async function readLessonDays(
  settings: TimetableSettings | null | undefined,
  { from, to }: { from: string; to: string },
  readHolidays: HolidayReader,
): Promise<LessonDay[]> {
  const rotation = v.safeParse(ActiveRotation, settings?.weekRotation);
  const region = v.safeParse(KnownRegion, settings?.region);

  const years = [from, to].map(yearOf);
  if (rotation.success && rotation.output.skipHolidayWeeks) {
    const anchorYear = yearOf(rotation.output.anchorMonday);
    if (Math.abs(anchorYear - years[0]) <= MAX_YEARS_TO_ANCHOR) years.push(anchorYear);
  }
  const holidays = region.success
    ? await readHolidays(region.output, Math.min(...years), Math.max(...years))
    : [];
  const weekOf = createWeekResolver(rotation.success ? rotation.output : null, holidays);
  const start = new Date(dayKeyToMs(from));
  const count = calendarDaysBetween(dayKeyToMs(to), start) + 1;
  return lessonDaysFrom(start, Math.max(0, count), weekOf, holidays);
}

/**
 * The first and the last day of a school year. Without an end date, it ends with July. The setup
 * stores 1 September for all states, but in most of them, school begins in August.
 */
export function daysOfYear({ startDate, endDate, oberstufe }: YearRecord): {
  from: string;
  to: string;
} {
  const from = schoolDayOf(startDate).replace('-09-01', '-08-01');
  const lastSummer = `${yearOf(from) + (oberstufe ? 2 : 1)}-07-31`;
  const lastDay = daysAfter(from, MAX_DAYS_OF_SCHOOL_YEAR);
  const to = endDate ? schoolDayOf(endDate) : lastSummer;
  return to > lastDay ? { from, to: lastDay } : { from, to };
}

/** The calendar year of a day. */
export function yearOf(day: string): number {
  return Number.parseInt(day, 10);
}
