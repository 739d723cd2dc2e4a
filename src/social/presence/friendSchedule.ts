import { dayStartMs, minuteOfDay, timeToMinutes } from '#/data/base/dates.ts';
import { lessonRunsInWeek, mondayOfWeek, weekRotationIndex } from '#/data/calendar/weekRotation.ts';
import type {
  SchedulePayload,
  SharedLesson,
  SharedLessonChange,
  SharedSubject,
} from '#/data/model/schedulePayload.ts';

type LessonSubject = Pick<SharedSubject, 'id' | 'name' | 'short' | 'color' | 'icon' | 'teacher'>;

export interface FriendLesson extends SharedLesson {
  subject: LessonSubject;
}

/** `until` is a time such as 08:45. */
type TimetableMoment =
  | { kind: 'lesson'; lesson: FriendLesson; remainingMin: number; progressPct: number }
  | { kind: 'break'; until: string; remainingMin: number; nextSubject: LessonSubject };

const SUBSTITUTE_COLOR = '#6366f1';
const AUGUST = 7;

/** Null before and after school, in the pupil's own holidays and for a past year's timetable. */
export function friendScheduleNow(
  timetable: SchedulePayload | null | undefined,
  date: Date,
  isHoliday = false,
): TimetableMoment | null {
  if (!timetable || isHoliday || isSharedScheduleStale(timetable.schoolYearName, date)) return null;
  const lessons = friendLessonsOnDate(timetable, date);
  const minute = minuteOfDay(date);

  const lesson = lessons.find((candidate) => isRunningAt(candidate, minute));
  if (lesson) {
    const [start, end] = [timeToMinutes(lesson.start), timeToMinutes(lesson.end)];
    const progressPct = (100 * (minute - start)) / (end - start);
    return { kind: 'lesson', lesson, remainingMin: Math.round(end - minute), progressPct };
  }

  const next = lessons.find(({ start }) => timeToMinutes(start) > minute);
  if (!next || next === lessons[0]) return null;
  const remainingMin = Math.round(timeToMinutes(next.start) - minute);
  return { kind: 'break', until: next.start, remainingMin, nextSubject: next.subject };
}

function isRunningAt({ start, end }: SharedLesson, minute: number): boolean {
  return timeToMinutes(start) <= minute && minute < timeToMinutes(end);
}

/** The lessons that take place on that day, sorted by start, with the day's changes. */
function friendLessonsOnDate(timetable: SchedulePayload, date: Date): FriendLesson[] {
  const week = friendRotationWeek(timetable, date);
  const day = dayStartMs(date);
  const changes = timetable.changes?.filter((change) => change.date === day);

  return timetable.lessons
    .filter((lesson) => lesson.weekday === date.getDay() && lessonRunsInWeek(lesson, week))
    .flatMap((lesson) => {
      const change = changes?.findLast(({ lessonId }) => lessonId === lesson.id);
      return asTaught(timetable, lesson, change) ?? [];
    })
    .sort(byStart);
}

/**
 * The name of the friend's rotation week. Holiday weeks are counted, too, because the friend's
 * holidays are unknown.
 */
function friendRotationWeek({ weekRotation }: SchedulePayload, date: Date): string | null {
  if (!weekRotation || weekRotation.pattern.length < 2) return null;
  const index = weekRotationIndex(mondayOfWeek(date), { ...weekRotation, weeks: [] });
  return weekRotation.pattern[index] ?? null;
}

/** A year named 2024/25 is over from 1 August 2025. */
export function isSharedScheduleStale(schoolYearName: string | undefined, date: Date): boolean {
  const lastYear = schoolYearName?.match(/\d{2,4}\s*[/-]\s*(\d{2,4})/)?.[1];
  if (!lastYear) return false;
  const year = Number(lastYear);
  return date >= new Date(year < 100 ? 2000 + year : year, AUGUST, 1);
}

/** The lessons of all rotation weeks by weekday, with each day sorted by start. */
export function lessonsByWeekday(timetable: SchedulePayload): Map<number, FriendLesson[]> {
  const lessons = timetable.lessons.flatMap((lesson) => asTaught(timetable, lesson) ?? []);
  const days = new Map<number, FriendLesson[]>();
  for (const lesson of lessons.sort(byStart)) {
    days.set(lesson.weekday, [...(days.get(lesson.weekday) ?? []), lesson]);
  }
  return days;
}

/** The lesson with its subject and changes; null when it is cancelled or has no subject. */
function asTaught(
  timetable: SchedulePayload,
  lesson: SharedLesson,
  change?: SharedLessonChange,
): FriendLesson | null {
  if (change?.kind === 'entfall') return null;
  const subjectId = (change?.kind === 'vertretung' && change.subjectId) || lesson.subjectId;
  const subject =
    timetable.subjects.find(({ id }) => id === subjectId) ?? substituteSubject(change);
  if (!subject) return null;
  return {
    ...lesson,
    subjectId,
    subject,
    start: change?.start || lesson.start,
    end: change?.end || lesson.end,
    room: change?.room || lesson.room,
  };
}

function substituteSubject(change: SharedLessonChange | undefined): LessonSubject | null {
  if (!change?.subjectName) return null;
  return {
    id: change.subjectId ?? 'subst',
    name: change.subjectName,
    short: change.subjectName.slice(0, 3),
    color: change.subjectColor ?? SUBSTITUTE_COLOR,
  };
}

function byStart(a: SharedLesson, b: SharedLesson): number {
  return timeToMinutes(a.start) - timeToMinutes(b.start);
}
