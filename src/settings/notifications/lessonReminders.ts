import type { Schedule } from '@capacitor/local-notifications';
import { DAY_MINUTES, dayStartPlus, MINUTE_MS, timeToMinutes } from '#/data/base/dates.ts';
import { createDayResolver, type Timetable } from '#/data/calendar/dayResolution.ts';
import type { Lesson, Subject } from '#/data/model/records.ts';
import type { NotificationSettings } from '#/data/model/settings.ts';
import { lessonLeadMs, lessonReminder } from '#/data/reminders/lessonReminder.ts';
import type { ReminderContent } from '#/data/reminders/recordReminders.ts';

const LESSON_REMINDER_OCCURRENCES = 2;
const LOOK_AHEAD_DAYS = 70;

export interface ReminderTimetable extends Timetable {
  subjects: Subject[];
  activeSchoolYearId: string | null;
}

interface LessonReminder extends ReminderContent {
  schedule: Schedule;
}

/**
 * Plans a weekly reminder for each lesson. Weekly reminders ignore holidays, absences and changes.
 * So a lesson gets up to two reminders for single dates instead if one of its next two dates is free
 * or changed, or if it takes place only in some weeks.
 */
export function planLessonReminders(
  now: number,
  { lessonStart }: NotificationSettings,
  timetable: ReminderTimetable,
): LessonReminder[] {
  if (!lessonStart.enabled) return [];
  const { lessons, activeSchoolYearId } = timetable;
  const subjects = new Map(timetable.subjects.map((subject) => [subject.id, subject]));
  const resolveDay = createDayResolver(timetable);
  const days = Array.from({ length: LOOK_AHEAD_DAYS + 1 }, (_, offset) =>
    dayStartPlus(now, offset),
  );
  const daysByWeekday = Map.groupBy(days, (day) => new Date(day).getDay());
  const leadMs = lessonLeadMs(lessonStart);

  const contentOf = (lesson: Lesson) =>
    lessonReminder(lesson, lessonStart, { subjects, activeSchoolYearId });

  return lessons.flatMap((lesson): LessonReminder[] => {
    const content = contentOf(lesson);
    if (!content) return [];
    const taughtOn = (day: number) =>
      resolveDay(day).heldLessons.find(({ id }) => id === lesson.id);
    const days = daysByWeekday.get(lesson.weekday) ?? [];
    const isOrdinary = days
      .slice(0, LESSON_REMINDER_OCCURRENCES)
      .every((day) => taughtOn(day) === lesson);
    if (!lesson.weeks?.length && isOrdinary) {
      return [{ ...content, schedule: weeklySchedule(lesson, leadMs / MINUTE_MS) }];
    }
    const next = days
      .flatMap((day) => {
        const taught = taughtOn(day);
        return taught ? { day, taught } : [];
      })
      .slice(0, LESSON_REMINDER_OCCURRENCES);
    return next.flatMap(({ day, taught }) => {
      const at = new Date(day).setHours(0, timeToMinutes(taught.start)) - leadMs;
      const key = `${content.key}-${new Date(day).toDateString()}`;
      return at > now
        ? { ...content, ...contentOf(taught), key, schedule: { at: new Date(at) } }
        : [];
    });
  });
}

function weeklySchedule(lesson: Lesson, leadMinutes: number): Schedule {
  const sinceMidnight = timeToMinutes(lesson.start) - leadMinutes;
  const weekday = sinceMidnight < 0 ? (lesson.weekday + 6) % 7 : lesson.weekday;
  const minute = (sinceMidnight + DAY_MINUTES) % DAY_MINUTES;
  // The plugin counts from 1 for Sunday.
  const on = { weekday: weekday + 1, hour: Math.floor(minute / 60), minute: minute % 60 };
  return { on, repeats: true };
}
