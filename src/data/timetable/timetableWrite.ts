import { newId } from '../base/newId.ts';
import {
  createDefaultWeekRotation,
  isWeekRotationActive,
  lessonRunsInWeek,
  nextWeekName,
  normalizeWeekRotation,
} from '../calendar/weekRotation.ts';
import type { Lesson, Subject } from '../model/records.ts';
import type { WeekRotation } from '../model/settings.ts';
import {
  type DraftLesson,
  type DraftSubject,
  resolveDraftSubjects,
  rotationByNames,
  type TimetableDraft,
  weekIdsByNames,
} from './timetableDraft.ts';

/** The timetable that a draft meets, as the pupil sees it. */
export interface StoredTimetable {
  subjects: Subject[];
  lessons: Lesson[];
  rotation: WeekRotation | undefined;
}

/** Changes of the shown timetable that belong together. */
export interface TimetableWrite {
  /** New ones, with the ids that the lessons name. */
  subjects: NewSubject[];
  add: NewLesson[];
  /** A field that is there without a value is removed. */
  update: (Partial<Lesson> & Pick<Lesson, 'id'>)[];
  removeIds: string[];
  /** Null switches the rotation weeks off; absent leaves them as they are. */
  weekRotation?: WeekRotation | null;
  /** The rotation week that the draft was put into. */
  weekId?: string;
}

/** Where the lessons of a draft go. */
export interface TimetableTarget {
  mode: 'add' | 'replace' | 'existing_week' | 'new_week';
  /** For "existing_week". */
  weekId?: string | null;
  /** For "existing_week": its lessons make way. */
  clearsWeek?: boolean;
  /** For "new_week". */
  newWeekName?: string;
}

type NewSubject = DraftSubject & Pick<Subject, 'id'>;
type NewLesson = Omit<Lesson, 'id'>;

export function draftWrite(
  draft: TimetableDraft,
  target: TimetableTarget,
  stored: StoredTimetable,
): TimetableWrite {
  const { rotation } = stored;
  const { subjects, idsOfRows } = draftSubjectIds(draft, stored.subjects);
  const lessons = (weeksOf: (row: DraftLesson) => string[] | undefined) =>
    draft.rows.map((row, index) => ({
      ...lessonOfRow(row, idsOfRows[index]),
      weeks: weeksOf(row),
    }));
  const write = { subjects, update: [], removeIds: [] };

  switch (target.mode) {
    case 'add': {
      const weekRotation = isWeekRotationActive(rotation)
        ? undefined
        : rotationByNames(draft.weekRotation, rotation);
      const add = lessons(({ weeks }) => weekIdsByNames(weeks, weekRotation ?? rotation));
      return { ...write, add, weekRotation };
    }
    case 'replace': {
      const weekRotation = rotationByNames(draft.weekRotation, rotation) ?? null;
      return {
        ...write,
        add: lessons(({ weeks }) => weekIdsByNames(weeks, weekRotation ?? undefined)),
        removeIds: stored.lessons.map(({ id }) => id),
        ...((weekRotation || rotation) && { weekRotation }),
      };
    }
    case 'existing_week': {
      const weekId = knownWeekId(rotation, target.weekId);
      // Another device has switched the weeks off meanwhile.
      if (!weekId) return { ...write, add: lessons(() => undefined) };
      const leaving = target.clearsWeek ? lessonsLeavingWeek(weekId, stored) : {};
      return { ...write, ...leaving, add: lessons(() => [weekId]), weekId };
    }
    case 'new_week': {
      const { weekId, ...newWeek } = withNewWeek(target.newWeekName?.trim(), stored);
      return { ...write, ...newWeek, add: lessons(() => [weekId]), weekId };
    }
  }
}

/** The new subjects of a draft under their ids, and the id of each row's subject. */
export function draftSubjectIds(draft: TimetableDraft, own: Subject[]) {
  const { ofRows, added } = resolveDraftSubjects(draft, own);
  const subjects = added.map((subject): NewSubject => ({ ...subject, id: newId() }));
  const idOf = new Map<DraftSubject, string>([
    ...own.map((subject) => [subject, subject.id] as const),
    ...added.map((subject, index) => [subject, subjects[index].id] as const),
  ]);
  return { subjects, idsOfRows: ofRows.map((subject) => idOf.get(subject) ?? '') };
}

/** `room` is there even when the row has none, so that an update removes the stored one. */
export function lessonOfRow(row: DraftLesson, subjectId: string): NewLesson {
  const { weekday, start, end, room } = row;
  return { subjectId, weekday, start, end, room };
}

/** The given week while the rotation has it, else its first; null without rotation weeks. */
export function knownWeekId(rotation: WeekRotation | undefined, weekId?: string | null) {
  if (!isWeekRotationActive(rotation)) return null;
  return (rotation.weeks.find(({ id }) => id === weekId) ?? rotation.weeks[0]).id;
}

/** What runs in other weeks, too, goes on there. */
function lessonsLeavingWeek(
  weekId: string,
  { lessons, rotation }: StoredTimetable,
): Pick<TimetableWrite, 'update' | 'removeIds'> {
  const leaving = lessons
    .filter((lesson) => lessonRunsInWeek(lesson, weekId))
    .map((lesson) => ({
      id: lesson.id,
      weeks: weeksOf(lesson, rotation).filter((other) => other !== weekId),
    }));
  return {
    update: leaving.filter(({ weeks }) => weeks.length > 0),
    removeIds: leaving.filter(({ weeks }) => weeks.length === 0).map(({ id }) => id),
  };
}

/** A lesson of every week runs in all but the new one from now on. */
function withNewWeek(name: string | undefined, { lessons, rotation }: StoredTimetable) {
  if (!isWeekRotationActive(rotation)) {
    const fresh = createDefaultWeekRotation(newId);
    const [weekA, weekB] = fresh.weeks;
    return {
      weekId: weekB.id,
      update: lessons.map(({ id }) => ({ id, weeks: [weekA.id] })),
      weekRotation: { ...fresh, weeks: [weekA, { ...weekB, name: name || weekB.name }] },
    };
  }
  const week = { id: newId(), name: name || nextWeekName(rotation.weeks) };
  return {
    weekId: week.id,
    update: lessons
      .filter(({ weeks }) => !weeks?.length)
      .map((lesson) => ({ id: lesson.id, weeks: weeksOf(lesson, rotation) })),
    weekRotation: normalizeWeekRotation({
      ...rotation,
      weeks: [...rotation.weeks, week],
      pattern: [...rotation.pattern, week.id],
    }),
  };
}

function weeksOf({ weeks }: Lesson, rotation: WeekRotation | undefined): string[] {
  return weeks?.length ? weeks : (rotation?.weeks.map(({ id }) => id) ?? []);
}
