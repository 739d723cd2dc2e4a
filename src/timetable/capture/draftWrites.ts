import { newId } from '#/data/base/newId.ts';
import {
  createDefaultWeekRotation,
  isWeekRotationActive,
  nextWeekName,
  normalizeWeekRotation,
} from '#/data/calendar/weekRotation.ts';
import type { Lesson } from '#/data/model/records.ts';
import type { WeekRotation } from '#/data/model/settings.ts';
import type { TimetableWrite } from '#/data/store/core/types.ts';
import type { TimetableChangeStep } from './changePlan.ts';
import type { TimetableDraftRow } from './draftRows.ts';

/** "existing_week" and "replace_all" go with rotation weeks, "replace" and "add" without. */
export type TimetableTargetMode = 'existing_week' | 'new_week' | 'replace_all' | 'replace' | 'add';

/** Where the recognised lessons go. */
export interface TimetableTarget {
  mode: TimetableTargetMode;
  /** For "existing_week". */
  weekId: string | null;
  clearsWeek: boolean;
  /** For "new_week". */
  newWeekName: string;
}

/** The timetable that a draft meets. */
export interface StoredTimetable {
  lessons: Lesson[];
  rotation: WeekRotation | undefined;
}

type NewLesson = Omit<Lesson, 'id'>;

/** The given week while the rotation has it, else its first; null without rotation weeks. */
export function knownWeekId(rotation: WeekRotation | undefined, weekId?: string | null) {
  if (!isWeekRotationActive(rotation)) return null;
  return (rotation.weeks.find(({ id }) => id === weekId) ?? rotation.weeks[0]).id;
}

export function defaultTarget(
  stored: StoredTimetable,
  shownWeekId?: string | null,
): TimetableTarget {
  const { lessons, rotation } = stored;
  const target = { weekId: knownWeekId(rotation, shownWeekId), clearsWeek: true };
  if (isWeekRotationActive(rotation)) {
    return { ...target, mode: 'existing_week', newWeekName: nextWeekName(rotation.weeks) };
  }
  return { ...target, mode: lessons.length > 0 ? 'replace' : 'add', newWeekName: 'B' };
}

/** `room` is there even when the row has none, so that an update removes the stored one. */
export function lessonOfRow(row: TimetableDraftRow, subjectId: string): NewLesson {
  const { weekday, start, end, room } = row;
  return { subjectId, weekday, start, end, room };
}

export function targetWrite(
  add: NewLesson[],
  target: TimetableTarget,
  stored: StoredTimetable,
): TimetableWrite {
  const removeIds = stored.lessons.map(({ id }) => id);
  switch (target.mode) {
    case 'add':
      return { add, update: [], removeIds: [] };
    case 'replace':
      return { add, update: [], removeIds };
    case 'replace_all':
      return { add, update: [], removeIds, weekRotation: null };
    case 'existing_week':
      return intoExistingWeek(add, target, stored);
    case 'new_week':
      return asNewWeek(add, target.newWeekName.trim(), stored);
  }
}

export function changePlanWrite(
  steps: TimetableChangeStep[],
  lessonOf: (row: TimetableDraftRow) => NewLesson,
): TimetableWrite {
  const write: TimetableWrite = { add: [], update: [], removeIds: [] };
  for (const step of steps) {
    if (step.kind === 'delete') write.removeIds.push(step.lessonId);
    if (step.kind === 'setWeeks') write.update.push({ id: step.lessonId, weeks: step.weeks });
    if (step.kind === 'update') write.update.push({ id: step.lessonId, ...lessonOf(step.row) });
    if (step.kind === 'add') write.add.push({ ...lessonOf(step.row), weeks: step.weeks });
  }
  return write;
}

function intoExistingWeek(
  add: NewLesson[],
  target: TimetableTarget,
  { lessons, rotation }: StoredTimetable,
): TimetableWrite {
  const weekId = knownWeekId(rotation, target.weekId);
  // Another device has switched the weeks off meanwhile.
  if (!weekId) return { add, update: [], removeIds: [] };

  const leaving = lessons
    .filter(({ weeks }) => target.clearsWeek && weeks?.includes(weekId))
    .map(({ id, weeks = [] }) => ({ id, weeks: weeks.filter((other) => other !== weekId) }));
  return {
    add: inWeek(add, weekId),
    update: leaving.filter(({ weeks }) => weeks.length > 0),
    removeIds: leaving.filter(({ weeks }) => weeks.length === 0).map(({ id }) => id),
  };
}

function asNewWeek(
  add: NewLesson[],
  name: string,
  { lessons, rotation }: StoredTimetable,
): TimetableWrite {
  if (isWeekRotationActive(rotation)) {
    const week = { id: newId(), name: name || nextWeekName(rotation.weeks) };
    const weekRotation = normalizeWeekRotation({
      ...rotation,
      weeks: [...rotation.weeks, week],
      pattern: [...rotation.pattern, week.id],
    });
    return { add: inWeek(add, week.id), update: [], removeIds: [], weekRotation };
  }

  const fresh = createDefaultWeekRotation(newId);
  const [weekA, weekB] = fresh.weeks;
  return {
    add: inWeek(add, weekB.id),
    update: lessons.map(({ id }) => ({ id, weeks: [weekA.id] })),
    removeIds: [],
    weekRotation: { ...fresh, weeks: [weekA, { ...weekB, name: name || weekB.name }] },
  };
}

function inWeek(lessons: NewLesson[], weekId: string): NewLesson[] {
  return lessons.map((lesson) => ({ ...lesson, weeks: [weekId] }));
}
