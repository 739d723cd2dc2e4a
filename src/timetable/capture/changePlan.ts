import { isWeekRotationActive, lessonsLeavingWeek } from '#/data/calendar/weekRotation.ts';
import {
  draftSubjectIds,
  lessonOfRow,
  type StoredTimetable,
  type TimetableWrite,
} from '#/data/timetable/timetableWrite.ts';
import { aiLessonKey, nameKey, type TimetableDraftRow } from './draftRows.ts';

/**
 * The changes that turn the loaded rows of one week into the edited ones, without affecting other
 * weeks; null if there are none. `weekId` is null without rotation weeks.
 */
export function planTimetableChanges(
  loaded: TimetableDraftRow[],
  edited: TimetableDraftRow[],
  weekId: string | null,
  { subjects: own, lessons, rotation }: StoredTimetable,
): TimetableWrite | null {
  const loadedRow = (id?: string) => loaded.find(({ lessonId }) => lessonId === id);
  const isUnchanged = (row: TimetableDraftRow) => {
    const before = loadedRow(row.lessonId);
    return before !== undefined && aiLessonKey(before) === aiLessonKey(row);
  };
  const unchangedIds = edited.filter(isUnchanged).map(({ lessonId }) => lessonId);
  const written = edited.filter((row) => !isUnchanged(row));
  const replaced = lessons.filter(({ id }) => loadedRow(id) && !unchangedIds.includes(id));
  if (written.length + replaced.length === 0) return null;

  const { subjects, idsOfRows } = draftSubjectIds({ rows: edited }, own);
  const { put, removeIds } = lessonsLeavingWeek(replaced, weekId, rotation);
  const write: TimetableWrite = { subjects, add: [], put, removeIds };
  const weeks = weekId && isWeekRotationActive(rotation) ? [weekId] : undefined;
  for (const row of written) {
    const stored = replaced.find(({ id }) => id === row.lessonId);
    // Two subjects may have the same name; an unchanged name keeps the lesson's subject.
    const isSameSubject =
      nameKey(loadedRow(row.lessonId)?.subjectName) === nameKey(row.subjectName);
    const subjectId = (isSameSubject && stored?.subjectId) || idsOfRows[edited.indexOf(row)];
    const lesson = lessonOfRow(row, subjectId);
    // A lesson that runs only in this week keeps its id, and with it its lesson changes.
    if (stored && write.removeIds.includes(stored.id)) {
      write.removeIds = write.removeIds.filter((id) => id !== stored.id);
      write.put.push({ ...stored, ...lesson });
    } else write.add.push({ ...lesson, weeks });
  }
  return write;
}

/** How many lessons a write adds, changes or removes. */
export function changeCount(write: TimetableWrite | null): number {
  return write ? write.add.length + write.put.length + write.removeIds.length : 0;
}
