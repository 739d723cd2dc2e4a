import { MINUTE_MS } from '../base/dates.ts';
import type { Lesson, Subject } from '../model/records.ts';
import type { NotificationSettings } from '../model/settings.ts';
import type { ReminderContent } from './recordReminders.ts';

type LessonStart = NotificationSettings['lessonStart'];

interface RemindedYear {
  subjects: Map<string, Pick<Subject, 'name' | 'room'>>;
  activeSchoolYearId: string | null;
}

/** The reminder of a lesson; null if the pupil is not reminded of it. */
export function lessonReminder(
  lesson: Lesson,
  lessonStart: LessonStart,
  { subjects, activeSchoolYearId }: RemindedYear,
): ReminderContent | null {
  const { id, weekday, schoolYearId } = lesson;
  const subject = subjects.get(lesson.subjectId);
  if (!lessonStart.enabled || !subject) return null;
  if (activeSchoolYearId && schoolYearId && schoolYearId !== activeSchoolYearId) return null;
  if (lessonStart.onlyWeekdays && (weekday === 0 || weekday === 6)) return null;

  const room = lesson.room || subject.room;
  const minutes = lessonLeadMs(lessonStart) / MINUTE_MS;
  return {
    key: `lesson-${id}`,
    title: 'Unterrichtsbeginn in Kürze',
    body: `${subject.name} in ${minutes} Min${room ? ` · ${room}` : ''}`,
    url: '/einstellungen?section=schedule',
  };
}

/** How long before the lesson the reminder is shown. */
export function lessonLeadMs({ minutesBefore }: LessonStart): number {
  return Math.max(1, minutesBefore) * MINUTE_MS;
}
