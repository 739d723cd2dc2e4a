import type { Schedule } from '@capacitor/local-notifications';
import { DAY_MINUTES, dayStartMs, isoLocal, MINUTE_MS, timeToMinutes } from '#/data/base/dates.ts';
import type { Timetable } from '#/data/calendar/dayResolution.ts';
import { applyLessonChanges, isCancelledLesson } from '#/data/calendar/dayTimeline.ts';
import { lessonDaysFrom, takesPlaceOn } from '#/data/calendar/lessonDays.ts';
import type { Absence, Lesson, Subject } from '#/data/model/records.ts';
import type { NotificationSettings } from '#/data/model/settings.ts';
import { isAwayOn, lessonLeadMs, lessonReminder } from '#/data/reminders/lessonReminder.ts';
import type { ReminderContent } from '#/data/reminders/recordReminders.ts';

const LESSON_REMINDER_OCCURRENCES = 2;
const LOOK_AHEAD_DAYS = 70;

export interface ReminderTimetable extends Timetable {
  subjects: Subject[];
  absences: Absence[];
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
  const { lessons, lessonChanges, activeSchoolYearId } = timetable;
  const subjects = new Map(timetable.subjects.map((subject) => [subject.id, subject]));
  const today = new Date(dayStartMs(now));
  const days = lessonDaysFrom(today, LOOK_AHEAD_DAYS + 1, timetable.weekOf, timetable.holidays);
  const daysByWeekday = Map.groupBy(days, ({ date }) => date.getDay());
  const leadMs = lessonLeadMs(lessonStart);

  const contentOf = (lesson: Lesson) =>
    lessonReminder(lesson, lessonStart, { subjects, activeSchoolYearId });

  return lessons.flatMap((lesson): LessonReminder[] => {
    const content = contentOf(lesson);
    if (!content) return [];
    const days = (daysByWeekday.get(lesson.weekday) ?? []).map((day) => ({
      ...day,
      isFree: day.isFree || isAwayOn(isoLocal(day.date), timetable.absences),
      taught: applyLessonChanges([lesson], lessonChanges, day.date)[0],
    }));
    const isOrdinary = days
      .slice(0, LESSON_REMINDER_OCCURRENCES)
      .every(({ isFree, taught }) => !isFree && taught === lesson);
    if (!lesson.weeks?.length && isOrdinary) {
      return [{ ...content, schedule: weeklySchedule(lesson, leadMs / MINUTE_MS) }];
    }
    const next = days
      .filter((day) => takesPlaceOn(day, lesson) && !isCancelledLesson(day.taught))
      .slice(0, LESSON_REMINDER_OCCURRENCES);
    return next.flatMap(({ date, taught }) => {
      const at = new Date(date).setHours(0, timeToMinutes(taught.start)) - leadMs;
      const key = `${content.key}-${date.toDateString()}`;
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
