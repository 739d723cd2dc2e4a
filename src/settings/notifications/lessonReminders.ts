import type { Schedule } from '@capacitor/local-notifications';
import { dayStartMs, MINUTE_MS, timeToMinutes } from '#/data/base/dates.ts';
import { type LessonDay, lessonDaysFrom, takesPlaceOn } from '#/data/calendar/lessonDays.ts';
import type { WeekResolver } from '#/data/calendar/weekRotation.ts';
import type { Holiday, Lesson, Subject } from '#/data/model/records.ts';
import type { NotificationSettings } from '#/data/model/settings.ts';
import type { NotificationContent } from '#/data/services/localNotificationService.ts';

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

export interface LessonReminder extends NotificationContent {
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
  const leadMinutes = Math.max(1, lessonStart.minutesBefore);

  return lessons.flatMap((lesson): LessonReminder[] => {
    const { weekday, schoolYearId } = lesson;
    const subject = subjects.get(lesson.subjectId);
    if (!subject) return [];
    if (activeSchoolYearId && schoolYearId && schoolYearId !== activeSchoolYearId) return [];
    if (lessonStart.onlyWeekdays && (weekday === 0 || weekday === 6)) return [];

    const content = lessonContent(lesson, subject, leadMinutes);
    const days = daysByWeekday.get(weekday) ?? [];
    if (!lesson.weeks?.length && days[0]?.isFree === false) {
      return [{ ...content, schedule: weeklySchedule(lesson, leadMinutes) }];
    }
    return nextLessonDates(lesson, days).flatMap((date) => {
      const at = new Date(date).setHours(0, timeToMinutes(lesson.start)) - leadMinutes * MINUTE_MS;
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

function lessonContent(lesson: Lesson, subject: Subject, leadMinutes: number): NotificationContent {
  const room = lesson.room || subject.room;
  return {
    key: `lesson-${lesson.id}`,
    title: 'Unterrichtsbeginn in Kürze',
    body: `${subject.name} in ${leadMinutes} Min${room ? ` · ${room}` : ''}`,
    url: '/einstellungen?section=schedule',
  };
}

function weeklySchedule(lesson: Lesson, leadMinutes: number): Schedule {
  const sinceMidnight = timeToMinutes(lesson.start) - leadMinutes;
  const weekday = sinceMidnight < 0 ? (lesson.weekday + 6) % 7 : lesson.weekday;
  const minute = (sinceMidnight + DAY_MINUTES) % DAY_MINUTES;
  // The plugin counts from 1 for Sunday.
  const on = { weekday: weekday + 1, hour: Math.floor(minute / 60), minute: minute % 60 };
  return { on, repeats: true };
}
