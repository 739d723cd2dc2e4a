import type { Absence, MissedLesson } from '../model/records.ts';

/** The lessons of these absences, each once, even when absences overlap. */
export function missedLessonsOf(absences: Pick<Absence, 'missed'>[]): MissedLesson[] {
  const lessons = absences.flatMap(({ missed }) => missed);
  const byTime = lessons.map(
    (lesson) => [`${lesson.date}|${lesson.subjectId}|${lesson.start}`, lesson] as const,
  );
  return [...new Map(byTime).values()];
}
