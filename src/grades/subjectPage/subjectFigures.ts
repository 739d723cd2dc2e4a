import { countedLessons, type DayResolver } from '#/data/calendar/dayResolution.ts';
import { lessonCount } from '#/data/calendar/lessonCount.ts';
import { isWeekRotationActive, lessonRunsInWeek } from '#/data/calendar/weekRotation.ts';
import type { Absence, FocusSession, Lesson, Task } from '#/data/model/records.ts';
import type { WeekRotation } from '#/data/model/settings.ts';
import { studiedMinutes } from '#/data/study/studyTotals.ts';

/** Lessons per week; their mean if the rotation weeks differ. */
export function weeklyLessonCount(
  lessons: Lesson[],
  subjectId: string,
  rotation: WeekRotation | null | undefined,
): number {
  const ofSubject = lessons.filter((lesson) => lesson.subjectId === subjectId);
  if (!isWeekRotationActive(rotation)) return lessonCount(ofSubject);
  const { pattern } = rotation;
  const counts = pattern.map((weekId) =>
    lessonCount(ofSubject.filter((lesson) => lessonRunsInWeek(lesson, weekId))),
  );
  return counts.reduce((sum, count) => sum + count) / pattern.length;
}

/** The sum of the subject's sessions that ended at `since` or later, in whole minutes. */
export function subjectStudyMinutes(
  sessions: FocusSession[],
  subjectId: string,
  since: number,
): number {
  let totalMs = 0;
  for (const session of sessions) {
    if (session.subjectId === subjectId && session.endedAt >= since) totalMs += session.focusedMs;
  }
  return studiedMinutes(totalMs);
}

export function missedLessonCount(
  absences: Absence[],
  subjectId: string,
  resolveDay: DayResolver,
): number {
  const missedLessons = countedLessons(absences, resolveDay);
  return lessonCount(missedLessons.filter((lesson) => lesson.subjectId === subjectId));
}

/** Without appointments before today. Sorted by due date; tasks without one come last. */
export function openTasks(tasks: Task[], subjectId: string, today: number): Task[] {
  const dueDate = (task: Task) => task.dueDate ?? Number.POSITIVE_INFINITY;
  const isOver = (task: Task) => task.kind === 'termin' && dueDate(task) < today;
  return tasks
    .filter((task) => task.subjectId === subjectId && !task.done && !isOver(task))
    .sort((a, b) => (dueDate(a) === dueDate(b) ? 0 : dueDate(a) - dueDate(b)));
}
