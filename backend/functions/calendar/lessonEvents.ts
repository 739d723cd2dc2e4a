import type { SupabaseClient } from '@supabase/supabase-js';
import type { ICalEventData } from 'ical-generator';
import * as v from 'valibot';
import { daysAfter } from '../ai/calendar.ts';
import { readActiveYear, readRecords, type YearRecord } from '../readRows.ts';
import { SCHOOL_ZONE, schoolDayOf, schoolMidnight } from '../schoolTime.ts';
import { eventId, readSubjects } from './subjects.ts';

const WEEK_MS = 7 * 86_400_000;

const ClockTime = v.pipe(v.string(), v.isoTime());

const LessonRecord = v.object({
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

const ActiveRotation = v.object({
  weeks: v.pipe(v.array(v.unknown()), v.minLength(2)),
  pattern: v.pipe(v.array(v.string()), v.nonEmpty()),
  anchorMonday: v.pipe(v.string(), v.isoDate()),
  anchorIndex: v.pipe(v.number(), v.integer()),
});

type Lesson = v.InferOutput<typeof LessonRecord>;
type Rotation = v.InferOutput<typeof ActiveRotation>;

/** A lesson on `firstDay` and then every `everyWeeks` weeks. */
interface Series {
  id: string;
  firstDay: string;
  everyWeeks: number;
}

/** The lessons of the active school year as repeating events. */
export async function readLessonEvents(
  admin: SupabaseClient,
  userId: string,
): Promise<ICalEventData[]> {
  const [year, subjects, lessons, rotation] = await Promise.all([
    readActiveYear(admin, userId),
    readSubjects(admin, userId),
    readRecords(admin, userId, 'lessons', LessonRecord),
    readRotation(admin, userId),
  ]);
  if (!year) return [];

  return lessons.flatMap((lesson) => {
    const subject = subjects.get(lesson.subjectId);
    if (!subject || (lesson.schoolYearId ?? year.id) !== year.id) return [];
    const { from, to } = taughtDays(lesson, year);
    return seriesOf(lesson, from, rotation)
      .filter(({ firstDay }) => firstDay <= to)
      .map(({ id, firstDay, everyWeeks }) => ({
        id,
        // As text: the library would write a Date in the server's zone.
        start: `${firstDay}T${lesson.start}:00`,
        end: `${firstDay}T${lesson.end}:00`,
        timezone: SCHOOL_ZONE,
        repeating: `RRULE:FREQ=WEEKLY;INTERVAL=${everyWeeks};UNTIL=${lastSecondOf(to)}`,
        summary: subject.name,
        location: lesson.room || subject.room || null,
        description: subject.teacher || null,
      }));
  });
}

async function readRotation(admin: SupabaseClient, userId: string): Promise<Rotation | null> {
  const { data: settings } = await admin
    .from('user_settings')
    .select('data')
    .eq('user_id', userId)
    .maybeSingle()
    .throwOnError();
  const rotation = v.safeParse(ActiveRotation, settings?.data?.weekRotation);
  return rotation.success ? rotation.output : null;
}

/** The upper school is one record for two years, and a lesson may belong to one of them. */
function taughtDays({ upperPeriod }: Lesson, year: YearRecord): { from: string; to: string } {
  const from = schoolDayOf(year.startDate);
  const startYear = Number(from.slice(0, 4));
  const firstSummer = `${startYear + 1}-07-31`;
  const lastSummer = year.oberstufe ? `${startYear + 2}-07-31` : firstSummer;
  const to = year.endDate ? schoolDayOf(year.endDate) : lastSummer;
  if (!year.oberstufe || !upperPeriod) return { from, to };
  if (upperPeriod === 'upper-12') return { from, to: to < firstSummer ? to : firstSummer };
  return { from: daysAfter(from, 365), to };
}

function seriesOf(lesson: Lesson, from: string, rotation: Rotation | null): Series[] {
  const firstDay = daysAfter(from, remainder(lesson.weekday - new Date(from).getUTCDay(), 7));
  if (!rotation || lesson.weeks.length === 0) {
    return [{ id: eventId('lesson', lesson.id), firstDay, everyWeeks: 1 }];
  }

  const { pattern, anchorMonday, anchorIndex } = rotation;
  const firstPlace =
    anchorIndex + Math.floor((Date.parse(firstDay) - Date.parse(anchorMonday)) / WEEK_MS);
  return pattern.flatMap((weekId, place) => {
    if (!lesson.weeks.includes(weekId)) return [];
    return {
      id: eventId('lesson', lesson.id, place),
      firstDay: daysAfter(firstDay, 7 * remainder(place - firstPlace, pattern.length)),
      everyWeeks: pattern.length,
    };
  });
}

/** In UTC, as a repetition's end must be. */
function lastSecondOf(day: string): string {
  const moment = new Date(schoolMidnight(daysAfter(day, 1)) - 1000);
  return moment.toISOString().replace(/[-:]|\.\d+/g, '');
}

function remainder(value: number, divisor: number): number {
  return ((value % divisor) + divisor) % divisor;
}
