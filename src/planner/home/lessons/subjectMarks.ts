import { calendarDaysBetween } from '#/data/base/dates.ts';
import type { DueDayOf } from '#/data/calendar/dueDays.ts';
import type { Grade, Task } from '#/data/model/records.ts';
import { gradeChangedAt } from '#/grades/rules/trends.ts';

/** Ids of the subjects with a task due on `day` or earlier. Appointments do not count. */
export function subjectsWithOpenHomework(
  tasks: Task[],
  day: number,
  dueDayOf: DueDayOf,
): Set<string> {
  const isPressing = (task: Task) => {
    const dueDay = dueDayOf(task);
    return dueDay !== undefined && calendarDaysBetween(dueDay, day) <= 0;
  };
  const open = tasks.filter((task) => !task.done && task.kind !== 'termin' && isPressing(task));
  return new Set(open.flatMap(({ subjectId }) => subjectId ?? []));
}

/** Ids of the subjects with a result that was entered or changed since `today`, a local midnight. */
export function subjectsWithNewGrade(grades: Grade[], today: number): Set<string> {
  const fresh = grades.filter((grade) => !grade.isPending && gradeChangedAt(grade) >= today);
  return new Set(fresh.map(({ subjectId }) => subjectId));
}
