import type { Schedule } from '@capacitor/local-notifications';
import { dayStartMs, MINUTE_MS, timeToMinutes } from '#/data/base/dates.ts';
import { type LessonDay, lessonDaysFrom, takesPlaceOn } from '#/data/calendar/lessonDays.ts';
import type { WeekResolver } from '#/data/calendar/weekRotation.ts';
import type { Holiday, Lesson, Subject } from '#/data/model/records.ts';
import type { NotificationSettings } from '#/data/model/settings.ts';
import { lessonLeadMs, lessonReminder } from '#/data/reminders/lessonReminder.ts';
import type { ReminderContent } from '#/data/reminders/recordReminders.ts';

const LESSON_REMINDER_OCCURRENCES = 2;
const LOOK_AHEAD_DAYS = 70;
const DAY_MINUTES = 24 * 60;

export interface ReminderTimetable {
  lessons: Lesson[];
  subjects: Subject[];
  activeSchoolYearId: string | null;
  weekOf: WeekResolver;
  holidays: Holiday[];
}

export interface LessonReminder extends ReminderContent {
  schedule: Schedule;
}

/** A weekly repeat for each lesson; its next two dates where rotation or holidays rule that out. */
export function planLessonReminders(
  now: number,
  { lessonStart }: NotificationSettings,
  timetable: ReminderTimetable,
): LessonReminder[] {
  if (!lessonStart.enabled) return [];
  const { lessons, activeSchoolYearId } = timetable;
  const subjects = new Map(timetable.subjects.map((subject) => [subject.id, subject]));
  const today = new Date(dayStartMs(now));
  const days = lessonDaysFrom(today, LOOK_AHEAD_DAYS + 1, timetable.weekOf, timetable.holidays);
  const daysByWeekday = Map.groupBy(days, ({ date }) => date.getDay());
  const leadMs = lessonLeadMs(lessonStart);

  return lessons.flatMap((lesson): LessonReminder[] => {
    const content = lessonReminder(lesson, lessonStart, { subjects, activeSchoolYearId });
    if (!content) return [];
    const days = daysByWeekday.get(lesson.weekday) ?? [];
    if (!lesson.weeks?.length && days[0]?.isFree === false) {
      return [{ ...content, schedule: weeklySchedule(lesson, leadMs / MINUTE_MS) }];
    }
    return nextLessonDates(lesson, days).flatMap((date) => {
      const at = new Date(date).setHours(0, timeToMinutes(lesson.start)) - leadMs;
      const key = `${content.key}-${date.toDateString()}`;
      return at > now ? { ...content, key, schedule: { at: new Date(at) } } : [];
    });
  });
}

function nextLessonDates(lesson: Lesson, days: LessonDay[]): Date[] {
  return days
    .filter((day) => takesPlaceOn(day, lesson))
    .slice(0, LESSON_REMINDER_OCCURRENCES)
    .map(({ date }) => date);
}

function weeklySchedule(lesson: Lesson, leadMinutes: number): Schedule {
  const sinceMidnight = timeToMinutes(lesson.start) - leadMinutes;
  const weekday = sinceMidnight < 0 ? (lesson.weekday + 6) % 7 : lesson.weekday;
  const minute = (sinceMidnight + DAY_MINUTES) % DAY_MINUTES;
  // The plugin counts from 1 for Sunday.
  const on = { weekday: weekday + 1, hour: Math.floor(minute / 60), minute: minute % 60 };
  return { on, repeats: true };
}
