import {
  calendarDaysBetween,
  dayStartPlus,
  minuteOfDay,
  timeToMinutes,
} from '#/data/base/dates.ts';
import { isCancelledLesson, type OverlaidLesson } from '#/data/calendar/dayTimeline.ts';
import { isPublicHoliday } from '#/data/calendar/holidays.ts';
import type { Subject } from '#/data/model/records.ts';
import { createDayResolver, holidayForDay } from '#/planner/days/dayResolution.ts';
import type { AssistantTimetable } from '../answer.ts';

// Days are local midnights in epoch milliseconds.

const LESSON_SEARCH_DAYS = 400;
const SCHOOL_DAY_SEARCH_DAYS = 30;

/** Sorted by start, with the day's changes and its cancelled lessons; empty on a holiday. */
export function lessonsOfDay(day: number, timetable: AssistantTimetable): OverlaidLesson[] {
  return createDayResolver({ ...timetable, weekOf: timetable.resolveWeek })(day).dayLessons;
}

/** "sind Ferien" or "ist schulfrei (Tag der Arbeit)"; null on any other day. */
export function dayOffText(day: number, { holidays }: AssistantTimetable): string | null {
  const holiday = holidayForDay(holidays, new Date(day));
  if (!holiday) return null;
  return isPublicHoliday(holiday) ? `ist schulfrei (${holiday.name})` : 'sind Ferien';
}

/** For a day after this week, while no holidays are known; else empty. */
export function unknownHolidaysText(day: number, { holidays }: AssistantTimetable, now: Date) {
  const isFar = calendarDaysBetween(day, now) > 7;
  return holidays.length === 0 && isFar ? ' Ob dann Ferien sind, weiß ich noch nicht.' : '';
}

/** Can be today's lesson until it has ended, unlike "Nächste Stunde" in the task editor. */
export function nextLessonOf(
  subject: Subject,
  timetable: AssistantTimetable,
  now: Date,
): { date: number; lesson: OverlaidLesson } | null {
  for (let offset = 0; offset < LESSON_SEARCH_DAYS; offset += 1) {
    const date = dayStartPlus(now, offset);
    const lesson = heldLessons(date, timetable).find(
      ({ subjectId, end }) =>
        subjectId === subject.id && (offset > 0 || timeToMinutes(end) > minuteOfDay(now)),
    );
    if (lesson) return { date, lesson };
  }
  return null;
}

/** The next day on which the subject is taught; with `which` 2, the second day. */
export function nextLessonDate(
  subject: Subject,
  timetable: AssistantTimetable,
  now: Date,
  which: 1 | 2 = 1,
): number | null {
  const next = nextLessonOf(subject, timetable, now)?.date ?? null;
  if (next === null || which === 1) return next;
  return nextLessonDate(subject, timetable, new Date(dayStartPlus(next, 1)));
}

/** The first day after today with a lesson; tomorrow if none is found. */
export function nextSchoolDay(timetable: AssistantTimetable, now: Date): number {
  for (let offset = 1; offset <= SCHOOL_DAY_SEARCH_DAYS; offset += 1) {
    const day = dayStartPlus(now, offset);
    if (heldLessons(day, timetable).length > 0) return day;
  }
  return dayStartPlus(now, 1);
}

/** The lessons of the day that are not cancelled. */
export function heldLessons(day: number, timetable: AssistantTimetable): OverlaidLesson[] {
  return lessonsOfDay(day, timetable).filter((lesson) => !isCancelledLesson(lesson));
}
