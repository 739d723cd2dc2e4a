import {
  dayStartMs,
  minuteOfDay,
  timeToMinutes,
  WEEKDAY_NAMES,
  WEEKDAY_SHORT,
} from '#/data/base/dates.ts';
import { createDayResolver, type Timetable } from '#/data/calendar/dayResolution.ts';
import { currentLessonAt, nextLessonToday } from '#/data/calendar/lessonsNow.ts';
import type { Lesson, Subject } from '#/data/model/records.ts';
import type { WidgetData, WidgetLesson } from './widgetData.ts';
import { dayAndMonth, epochSeconds, shortName } from './widgetFormats.ts';

const LESSON_COLOR = '#0284c7';

export function buildWidgetSchedule(
  timetable: Timetable,
  subjects: Subject[],
  now: Date,
): WidgetData['schedule'] {
  const lessons = taughtLessons(timetable, now);
  const todayLessons = lessons.map((lesson, index) => {
    const subject = subjects.find(({ id }) => id === lesson.subjectId);
    return toWidgetLesson(lesson, subject, index + 1, now);
  });
  const entryOf = (found: { lesson: Lesson } | null) =>
    todayLessons.find((_, index) => lessons[index].id === found?.lesson.id);

  return {
    dateString: `${WEEKDAY_NAMES[now.getDay()]}, ${dayAndMonth(now)}`,
    dayShort: WEEKDAY_SHORT[now.getDay()].toUpperCase(),
    dayNumber: now.getDate(),
    currentLesson: entryOf(currentLessonAt(lessons, subjects, now)),
    nextLesson: entryOf(nextLessonToday(lessons, subjects, now)),
    todayLessons,
  };
}

/** The end of the day's last lesson as HH:MM; undefined on a day without lessons. */
export function lastLessonEnd(timetable: Timetable, day: Date): string | undefined {
  const ends = taughtLessons(timetable, day).map(({ end }) => end);
  return ends.sort().at(-1);
}

function taughtLessons(timetable: Timetable, day: Date): Lesson[] {
  return createDayResolver(timetable)(dayStartMs(day)).heldLessons;
}

function toWidgetLesson(
  { subjectId, room, start, end }: Lesson,
  subject: Subject | undefined,
  periodNumber: number,
  now: Date,
): WidgetLesson {
  const isPassed = minuteOfDay(now) >= timeToMinutes(end);
  return {
    subjectId,
    subject: subject?.name ?? 'Unterricht',
    subjectShort: subject ? shortName(subject) : 'Std',
    subjectColorHex: subject?.color || LESSON_COLOR,
    room: room?.trim() || subject?.room?.trim() || '',
    teacher: subject?.teacher,
    startTime: start,
    endTime: end,
    periodNumber,
    isCurrent: !isPassed && minuteOfDay(now) >= timeToMinutes(start),
    isPassed,
    startsAt: epochSeconds(now, start),
    endsAt: epochSeconds(now, end),
  };
}
