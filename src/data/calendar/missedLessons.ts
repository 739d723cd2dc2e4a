import type { Absence, MissedLesson } from '../model/records.ts';
import { type DayClock, DEVICE_CLOCK } from '../reminders/dayClock.ts';
import type { OverlaidLesson } from './dayTimeline.ts';

// The backend uses these functions, too.

export type TimetableLesson = Pick<OverlaidLesson, 'subjectId' | 'start' | 'before'>;

/** The absences that begin on the day (YYYY-MM-DD) or earlier, and have not ended before it. */
export function absencesOn<Days extends Pick<Absence, 'startDate' | 'endDate'>>(
  day: string,
  absences: Days[],
  clock: DayClock = DEVICE_CLOCK,
): Days[] {
  return absences.filter(
    ({ startDate, endDate }) => clock.dayOf(startDate) <= day && day <= clock.dayOf(endDate),
  );
}

/** Whether the pupil misses the lesson, which must be on a day of the absence. */
export function missesLesson(
  { scope, missed }: Pick<Absence, 'scope' | 'missed'>,
  lesson: TimetableLesson,
): boolean {
  return (
    scope === 'day' ||
    missed.some((one) => missedLessonKey(one) === missedLessonKey({ ...lesson, date: one.date }))
  );
}

/** Ignores the lesson's change, because missed lessons are stored as the timetable plans them. */
export function missedLessonKey(lesson: TimetableLesson & Pick<MissedLesson, 'date'>): string {
  const { subjectId, start } = { ...lesson, ...lesson.before };
  return `${lesson.date}|${subjectId}|${start}`;
}

/** The lessons of these absences, each once, even when absences overlap. */
export function missedLessonsOf(absences: Pick<Absence, 'missed'>[]): MissedLesson[] {
  const lessons = absences.flatMap(({ missed }) => missed);
  return [...new Map(lessons.map((lesson) => [missedLessonKey(lesson), lesson])).values()];
}
