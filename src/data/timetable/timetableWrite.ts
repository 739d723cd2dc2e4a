import { now } from '../base/clock.ts';
import { newId } from '../base/newId.ts';
import {
  createDefaultWeekRotation,
  isWeekRotationActive,
  keepWeekOf,
  lessonsLeavingWeek,
  newWeek,
  nextWeekName,
  normalizeWeekRotation,
  withWeek,
} from '../calendar/weekRotation.ts';
import type { Holiday, Lesson, Subject } from '../model/records.ts';
import type { WeekRotation } from '../model/settings.ts';
import {
  type DraftLesson,
  type DraftSubject,
  resolveDraftSubjects,
  rotationByNames,
  type TimetableDraft,
  weekIdsByNames,
} from './timetableDraft.ts';

/** The stored timetable of the school year shown, to which a draft is added. */
export interface StoredTimetable {
  subjects: Subject[];
  lessons: Lesson[];
  rotation: WeekRotation | undefined;
  /** Needed if the rotation skips holiday weeks. */
  holidays?: Holiday[];
}

/** Changes of the stored timetable that are written together. */
export interface TimetableWrite {
  /** New subjects, with the ids that the lessons refer to. */
  subjects: NewSubject[];
  add: NewLesson[];
  /** Stored lessons that have changed. */
  put: Lesson[];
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
  /** For "existing_week": whether the stored lessons leave that week. */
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
  const { subjects, idsOfRows } = draftSubjectIds(draft, stored.subjects);
  const place = placeFor(draft, target, stored);
  const { weekId, weekRotation = stored.rotation } = place;
  const add = draft.rows.map((row, index) => {
    const weeks = weekId ? [weekId] : weekIdsByNames(row.weeks, weekRotation);
    return { ...lessonOfRow(row, idsOfRows[index]), weeks };
  });
  return { subjects, add, put: [], removeIds: [], ...place };
}

/** The new subjects of a draft, each with a new id, and the id of each row's subject. */
export function draftSubjectIds(draft: TimetableDraft, own: Subject[]) {
  const { ofRows, added } = resolveDraftSubjects(draft, own);
  const subjects = added.map((subject): NewSubject => ({ ...subject, id: newId() }));
  const idsOfRows = ofRows.map((subject) => {
    return (own.find((one) => one === subject) ?? subjects[added.indexOf(subject)]).id;
  });
  return { subjects, idsOfRows };
}

/**
 * `room` is always present, even as `undefined`: `changePlan.ts` spreads the result over a stored
 * lesson, whose room it must replace.
 */
export function lessonOfRow(row: DraftLesson, subjectId: string): NewLesson {
  const { weekday, start, end, room } = row;
  return { subjectId, weekday, start, end, room };
}

/** The given week if it exists, else the first one; null without rotation weeks. */
export function knownWeekId(rotation: WeekRotation | undefined, weekId?: string | null) {
  if (!isWeekRotationActive(rotation)) return null;
  return (rotation.weeks.find(({ id }) => id === weekId) ?? rotation.weeks[0]).id;
}

/** The changes of the stored timetable that make room for the lessons of a draft. */
function placeFor(
  draft: TimetableDraft,
  { mode, weekId, clearsWeek, newWeekName }: TimetableTarget,
  { lessons, rotation, holidays }: StoredTimetable,
): Partial<TimetableWrite> {
  const isActive = isWeekRotationActive(rotation);
  switch (mode) {
    case 'add':
      return isActive ? {} : { weekRotation: rotationByNames(draft.weekRotation, rotation) };
    case 'replace': {
      // A photo of a whole timetable ends the weeks; a friend who has none leaves them as they are.
      const isPhoto = !draft.subjects;
      const ownRotation = rotation && isPhoto ? null : undefined;
      return {
        removeIds: lessons.map(({ id }) => id),
        weekRotation: rotationByNames(draft.weekRotation, rotation) ?? ownRotation,
      };
    }
    case 'existing_week': {
      // Null when another device has switched the weeks off meanwhile.
      const knownId = knownWeekId(rotation, weekId);
      if (!knownId) return {};
      return { weekId: knownId, ...(clearsWeek && lessonsLeavingWeek(lessons, knownId, rotation)) };
    }
    case 'new_week': {
      const fresh = createDefaultWeekRotation();
      const running = isActive
        ? rotation
        : normalizeWeekRotation({ ...fresh, weeks: fresh.weeks.slice(0, 1) });
      const week = newWeek(newWeekName?.trim() || nextWeekName(running.weeks), running.weeks);
      const ids = running.weeks.map(({ id }) => id);
      // Lessons that ran every week now run in all weeks but the new one.
      const unbound = lessons.filter(({ weeks }) => !weeks?.some((id) => ids.includes(id)));
      return {
        weekId: week.id,
        weekRotation: keepWeekOf(new Date(now()), rotation, withWeek(running, week), holidays),
        put: unbound.map((lesson) => ({ ...lesson, weeks: ids })),
      };
    }
  }
}
