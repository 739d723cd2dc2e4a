import { addDays, dayKeyToMs, isoLocal, WEEKDAY_SHORT } from '#/data/base/dates.ts';
import { newId } from '#/data/base/newId.ts';
import type { Subject, Task } from '#/data/model/records.ts';
import { findSubjectByName } from '#/data/subjects/findSubject.ts';
import {
  type DueCalendar,
  type HomeworkDraft,
  type HomeworkRow,
  lessonDueDate,
  validDayKey,
} from '../drafts/homeworkDraft.ts';
import { isHomeworkLike } from '../drafts/homeworkWords.ts';

/** Turns drafts into rows, without those that do not look like homework. */
export function scribbleRows(
  drafts: HomeworkDraft[],
  subjects: Subject[],
  defaultSubjectId: string,
): HomeworkRow[] {
  return drafts
    .filter(({ title }) => isHomeworkLike(title))
    .map(({ title, subjectName, dueDate }) => ({
      id: newId(),
      title,
      subjectId: findSubjectByName(subjectName, subjects)?.id ?? defaultSubjectId,
      dueDate: validDayKey(dueDate) ?? '',
    }));
}

/** The subject of the newest task with a subject, else the first subject; may be empty. */
export function lastUsedSubjectId(tasks: Task[], subjects: Subject[]): string {
  const newest = tasks
    .filter((task) => subjects.some(({ id }) => id === task.subjectId))
    .sort((a, b) => b.createdAt - a.createdAt)
    .at(0);
  return newest?.subjectId ?? subjects.at(0)?.id ?? '';
}

/** The day that is shown and saved: the row's own, else that of the next lesson, else tomorrow. */
export function scribbleDue(row: HomeworkRow, calendar: DueCalendar) {
  if (row.dueDate) return { day: row.dueDate, label: shortWeekdayDate(row.dueDate) };
  const lesson = lessonDueDate(row.subjectId, 'nextLesson', calendar);
  const day = lesson || isoLocal(addDays(calendar.now, 1));
  return { day, label: `${lesson ? 'Nächste Stunde' : 'Morgen'} · ${shortWeekdayDate(day)}` };
}

/** Such as "Fr, 8.5." */
function shortWeekdayDate(dayKey: string): string {
  const date = new Date(dayKeyToMs(dayKey));
  return `${WEEKDAY_SHORT[date.getDay()]}, ${date.getDate()}.${date.getMonth() + 1}.`;
}
