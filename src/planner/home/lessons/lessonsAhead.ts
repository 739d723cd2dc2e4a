import { addDays, dayStartMs, minuteOfDay } from '#/data/base/dates.ts';
import {
  applyLessonChanges,
  buildDayTimeline,
  isCancelledLesson,
  lessonsOnDay,
  type OverlaidLesson,
} from '#/data/calendar/dayTimeline.ts';
import { isHoliday } from '#/data/calendar/holidays.ts';
import {
  type CurrentLesson,
  currentLessonAt,
  lastLessonEndMinutes,
  type NextLesson,
  nextLessonToday,
} from '#/data/calendar/lessonsNow.ts';
import type { Subject } from '#/data/model/records.ts';
import type { Timetable } from '../../days/dayResolution.ts';

export interface TimetableWithSubjects extends Timetable {
  subjects: Subject[];
}

export interface TimedLesson {
  lesson: OverlaidLesson;
  subject: Subject;
  /** Minutes after midnight. */
  start: number;
  end: number;
}

/** The lesson on the big card. */
export type HeroLesson =
  | ({ when: 'now' } & CurrentLesson)
  | ({ when: 'next' } & NextLesson)
  | ({ when: 'tomorrow' } & TimedLesson);

export interface LessonsAhead {
  /** Local midnight of the day of `hero` and `list`. */
  day: number;
  showsTomorrow: boolean;
  hero: HeroLesson | null;
  list: TimedLesson[];
  /** Today's lessons that take place. */
  todayCount: number;
  /** Tomorrow's lessons that take place; 0 while today is shown. */
  tomorrowCount: number;
}

/** What is left of today, or tomorrow's lessons once today's are over. */
export function lessonsAhead(timetable: TimetableWithSubjects, now: Date): LessonsAhead {
  const { subjects, weekOf } = timetable;
  const today = lessonsOf(timetable, now);
  const active = today.filter(takesPlace);
  const lastEnd = lastLessonEndMinutes(today, now, weekOf);
  const isOver = lastEnd !== null && minuteOfDay(now) >= lastEnd;

  const tomorrow = addDays(now, 1);
  const preview = isOver ? slotsOf(timetable, tomorrow) : [];
  const activeTomorrow = preview.filter(({ lesson }) => takesPlace(lesson));
  const counts = { todayCount: active.length, tomorrowCount: activeTomorrow.length };
  if (preview.length > 0) {
    const [first] = activeTomorrow;
    return {
      ...counts,
      day: dayStartMs(tomorrow),
      showsTomorrow: true,
      hero: first ? { when: 'tomorrow', ...first } : null,
      list: preview.filter((slot) => slot !== first),
    };
  }

  const current = currentLessonAt(active, subjects, now, weekOf);
  const next = nextLessonToday(active, subjects, now, weekOf);
  return {
    ...counts,
    day: dayStartMs(now),
    showsTomorrow: false,
    hero: current ? { when: 'now', ...current } : next && { when: 'next', ...next },
    list: slotsOf(timetable, now).filter(
      ({ lesson, end }) => end > minuteOfDay(now) && lesson.id !== current?.lesson.id,
    ),
  };
}

function takesPlace(lesson: OverlaidLesson): boolean {
  return !isCancelledLesson(lesson);
}

function lessonsOf(timetable: Timetable, date: Date): OverlaidLesson[] {
  const { lessons, lessonChanges, weekOf, holidays } = timetable;
  if (isHoliday(date, holidays)) return [];
  return applyLessonChanges(lessonsOnDay(lessons, date, weekOf), lessonChanges, date);
}

function slotsOf(timetable: TimetableWithSubjects, date: Date): TimedLesson[] {
  const { subjects, weekOf } = timetable;
  return buildDayTimeline(lessonsOf(timetable, date), subjects, date, weekOf).flatMap((segment) =>
    segment.kind === 'lesson' && segment.subject ? { ...segment, subject: segment.subject } : [],
  );
}
