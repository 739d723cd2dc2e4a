import { aiLessonKey, type TimetableDraftRow } from './draftRows.ts';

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
