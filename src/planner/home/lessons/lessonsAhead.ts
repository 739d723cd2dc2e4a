import { addDays, dayStartMs, minuteOfDay } from '#/data/base/dates.ts';
import type { DayResolution, DayResolver } from '#/data/calendar/dayResolution.ts';
import {
  buildDayTimeline,
  isCancelledLesson,
  type OverlaidLesson,
} from '#/data/calendar/dayTimeline.ts';
import { lessonCount } from '#/data/calendar/lessonCount.ts';
import {
  type CurrentLesson,
  currentLessonAt,
  isSchoolOver,
  type NextLesson,
  nextLessonToday,
} from '#/data/calendar/lessonsNow.ts';
import type { Absence, Subject } from '#/data/model/records.ts';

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
  /** Local midnight of the day of the other fields. */
  day: number;
  showsTomorrow: boolean;
  /** For which the pupil misses the whole day. */
  absence: Absence | null;
  hero: HeroLesson | null;
  list: TimedLesson[];
  /** How many lessons the pupil has on the day. */
  count: number;
}

/** What is left of today, or tomorrow's lessons once school is over, also on a Sunday evening. */
export function lessonsAhead(
  resolveDay: DayResolver,
  subjects: Subject[],
  now: Date,
): LessonsAhead {
  const days = [now, addDays(now, 1)].map(dayStartMs);
  const [ofToday, ofTomorrow] = days.map((day) => schoolLessons(resolveDay(day)));
  const showsTomorrow = isSchoolOver(ofToday, now) && ofTomorrow.length > 0;

  const day = days[showsTomorrow ? 1 : 0];
  const { absence, ownLessons, heldLessons } = resolveDay(day);
  const slots = slotsOf(ownLessons, subjects, new Date(day));
  const shown = { day, showsTomorrow, absence, count: lessonCount(heldLessons) };
  if (showsTomorrow) {
    const first = slots.find(({ lesson }) => !isCancelledLesson(lesson));
    return {
      ...shown,
      hero: first ? { when: 'tomorrow', ...first } : null,
      list: slots.filter((slot) => slot !== first),
    };
  }

  const current = currentLessonAt(heldLessons, subjects, now);
  const next = nextLessonToday(heldLessons, subjects, now);
  return {
    ...shown,
    hero: current ? { when: 'now', ...current } : next && { when: 'next', ...next },
    list: slots.filter(
      ({ lesson, end }) => end > minuteOfDay(now) && lesson.id !== current?.lesson.id,
    ),
  };
}

/** Those of the whole class, also while the pupil is away. */
function schoolLessons({ holiday, plannedLessons }: DayResolution): OverlaidLesson[] {
  return holiday ? [] : plannedLessons;
}

function slotsOf(lessons: OverlaidLesson[], subjects: Subject[], date: Date): TimedLesson[] {
  return buildDayTimeline(lessons, subjects, date).flatMap((segment) =>
    segment.kind === 'lesson' && segment.subject ? { ...segment, subject: segment.subject } : [],
  );
}
