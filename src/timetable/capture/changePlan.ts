import {
  draftSubjectIds,
  lessonOfRow,
  type StoredTimetable,
  type TimetableWrite,
} from '#/data/timetable/timetableWrite.ts';
import { aiLessonKey, nameKey, type TimetableDraftRow } from './draftRows.ts';

export type TimetableChangeStep =
  | { kind: 'delete'; lessonId: string }
  /** The lesson keeps running only in these rotation weeks. */
  | { kind: 'setWeeks'; lessonId: string; weeks: string[] }
  | { kind: 'update'; lessonId: string; row: TimetableDraftRow }
  | { kind: 'add'; row: TimetableDraftRow; weeks?: string[] };

/** Which part of the stored timetable a draft stands for. */
export interface EditedWeek {
  /** Null without rotation weeks. */
  weekId: string | null;
  allWeekIds: string[];
  /** The stored lesson's weeks. */
  weeksOf: (lessonId: string) => string[] | undefined;
}

/** The writes that turn the loaded rows into the edited ones, leaving the other weeks as they are. */
export function planTimetableChanges(
  loaded: TimetableDraftRow[],
  edited: TimetableDraftRow[],
  week: EditedWeek,
): TimetableChangeStep[] {
  const weeks = week.weekId && week.allWeekIds.length > 1 ? [week.weekId] : undefined;

  function removal(lessonId: string): TimetableChangeStep {
    const stored = week.weeksOf(lessonId);
    const others = (stored?.length ? stored : week.allWeekIds).filter((id) => id !== week.weekId);
    if (!weeks || others.length === 0) return { kind: 'delete', lessonId };
    return { kind: 'setWeeks', lessonId, weeks: others };
  }

  const removals = loaded.flatMap(({ lessonId }) =>
    lessonId && !edited.some((row) => row.lessonId === lessonId) ? removal(lessonId) : [],
  );
  const writes = edited.flatMap((row): TimetableChangeStep[] => {
    const { lessonId } = row;
    const before = loaded.find((other) => other.lessonId === lessonId);
    if (!lessonId || !before) return [{ kind: 'add', row, weeks }];
    if (aiLessonKey(before) === aiLessonKey(row)) return [];

    const leaving = removal(lessonId);
    const isOnlyHere = leaving.kind === 'delete';
    return isOnlyHere
      ? [{ kind: 'update', lessonId, row }]
      : [leaving, { kind: 'add', row, weeks }];
  });
  return [...removals, ...writes];
}

/** What differs between the loaded and the edited rows of one week; null without a difference. */
export function editWrite(
  loaded: TimetableDraftRow[],
  rows: TimetableDraftRow[],
  weekId: string | null,
  { subjects: own, lessons, rotation }: StoredTimetable,
): TimetableWrite | null {
  const storedLesson = (lessonId?: string) => lessons.find(({ id }) => id === lessonId);
  const steps = planTimetableChanges(loaded, rows, {
    weekId,
    allWeekIds: rotation?.weeks.map(({ id }) => id) ?? [],
    weeksOf: (lessonId) => storedLesson(lessonId)?.weeks,
  });
  if (steps.length === 0) return null;

  const { subjects, idsOfRows } = draftSubjectIds({ rows }, own);
  function lessonOf(row: TimetableDraftRow) {
    const before = loaded.find(({ lessonId }) => lessonId === row.lessonId);
    // Two subjects may share a name; a lesson stays with its own.
    const isSameSubject = nameKey(before?.subjectName) === nameKey(row.subjectName);
    const keptId = isSameSubject ? storedLesson(row.lessonId)?.subjectId : undefined;
    return lessonOfRow(row, keptId ?? idsOfRows[rows.indexOf(row)]);
  }

  const write: TimetableWrite = { subjects, add: [], update: [], removeIds: [] };
  for (const step of steps) {
    if (step.kind === 'delete') write.removeIds.push(step.lessonId);
    if (step.kind === 'setWeeks') write.update.push({ id: step.lessonId, weeks: step.weeks });
    if (step.kind === 'update') write.update.push({ id: step.lessonId, ...lessonOf(step.row) });
    if (step.kind === 'add') write.add.push({ ...lessonOf(step.row), weeks: step.weeks });
  }
  return write;
}

/** How many lessons a write concerns. */
export function changeCount(write: TimetableWrite | null): number {
  return write ? write.add.length + write.update.length + write.removeIds.length : 0;
}
