import { isoLocal, timeToMinutes, todayPlusDays } from '#/data/base/dates.ts';
import { createDayResolver, type Timetable } from '#/data/calendar/dayResolution.ts';
import { expandTeacherName, type OverlaidLesson } from '#/data/calendar/dayTimeline.ts';
import type { Subject } from '#/data/model/records.ts';

const LIVE_ACTIVITY_LEAD_MIN = 30;
const LIVE_ACTIVITY_TAIL_MIN = 5;
const LIVE_ACTIVITY_DEFAULT_COLOR = '#6366F1';

/** One school day on the lock screen. All times are ISO timestamps. */
export interface LiveActivityDay {
  /** YYYY-MM-DD, except for the demo. */
  dayId: string;
  activityStartTime: string;
  activityEndTime: string;
  lessons: LiveActivityLesson[];
}

interface LiveActivityLesson {
  lessonId: string;
  subjectId: string;
  subjectName: string;
  subjectShort: string;
  subjectColorHex: string;
  room: string;
  teacher: string;
  /** Counted from 1. */
  lessonNumber: number;
  startTime: string;
  endTime: string;
}

/** The days on which the pupil has a lesson, of the next `calendarDays`, beginning with today. */
export function buildLiveActivityDays(
  timetable: Timetable,
  subjects: Subject[],
  calendarDays: number,
): LiveActivityDay[] {
  const resolveDay = createDayResolver(timetable);
  const dates = Array.from({ length: calendarDays }, (_, offset) => todayPlusDays(offset));

  return dates.flatMap((date) => {
    const lessons = liveActivityLessons(resolveDay(date.getTime()).heldLessons, subjects, date);
    if (lessons.length === 0) return [];
    return {
      dayId: isoLocal(date),
      activityStartTime: minutesAfter(lessons[0].startTime, -LIVE_ACTIVITY_LEAD_MIN),
      activityEndTime: minutesAfter(lessons[lessons.length - 1].endTime, LIVE_ACTIVITY_TAIL_MIN),
      lessons,
    };
  });
}

export function isDayRunning(day: LiveActivityDay, time: number): boolean {
  return Date.parse(day.activityStartTime) <= time && time <= Date.parse(day.activityEndTime);
}

/** A day around this moment, for the test button of the settings. */
export function demoLiveActivityDay(time: number): LiveActivityDay {
  const inMinutes = (minutes: number) => minutesAfter(time, minutes);
  return {
    dayId: 'demo-test',
    activityStartTime: inMinutes(-5),
    activityEndTime: inMinutes(20),
    lessons: [
      {
        lessonId: 'demo-1',
        subjectId: 'sub-math',
        subjectName: 'Mathematik',
        subjectShort: 'M',
        subjectColorHex: '#0284C7',
        room: '204',
        teacher: 'Hr. Adler',
        lessonNumber: 1,
        startTime: inMinutes(-2),
        endTime: inMinutes(3),
      },
      {
        lessonId: 'demo-2',
        subjectId: 'sub-eng',
        subjectName: 'Englisch',
        subjectShort: 'E',
        subjectColorHex: '#10B981',
        room: '102',
        teacher: 'Fr. Berger',
        lessonNumber: 2,
        startTime: inMinutes(6),
        endTime: inMinutes(15),
      },
    ],
  };
}

function liveActivityLessons(
  lessons: OverlaidLesson[],
  subjects: Subject[],
  date: Date,
): LiveActivityLesson[] {
  return lessons
    .flatMap((lesson) => {
      const subject = subjects.find(({ id }) => id === lesson.subjectId);
      return subject ? { lesson, subject } : [];
    })
    .map(({ lesson, subject }, index) => ({
      lessonId: lesson.id,
      subjectId: subject.id,
      subjectName: subject.name,
      subjectShort: lessonShortLabel(subject),
      subjectColorHex: normalizeColorHex(subject.color),
      room: lesson.room?.trim() || subject.room?.trim() || '',
      teacher: substituteTeacher(lesson) || subject.teacher?.trim() || '',
      lessonNumber: index + 1,
      startTime: dateAtClock(date, lesson.start),
      endTime: dateAtClock(date, lesson.end),
    }));
}

function substituteTeacher({ change }: OverlaidLesson): string {
  return change?.kind === 'vertretung' ? expandTeacherName(change.teacher?.trim() ?? '') : '';
}

function lessonShortLabel({ short, name }: Subject): string {
  return (short?.trim().slice(0, 4) || name.trim().slice(0, 3)).toUpperCase();
}

function normalizeColorHex(color: string): string {
  return /^#[0-9a-f]{6}$/i.test(color) ? color.toUpperCase() : LIVE_ACTIVITY_DEFAULT_COLOR;
}

function dateAtClock(date: Date, clock: string): string {
  return new Date(new Date(date).setHours(0, timeToMinutes(clock), 0, 0)).toISOString();
}

function minutesAfter(time: string | number, minutes: number): string {
  return new Date(new Date(time).getTime() + minutes * 60_000).toISOString();
}
