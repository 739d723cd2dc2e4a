import { now } from '#/data/base/clock.ts';
import { addDays } from '#/data/base/dates.ts';
import { lessonChangeWins } from '#/data/calendar/dayTimeline.ts';
import { db } from '#/data/clients/database.ts';
import type { Lesson, LessonChange, SchoolYear, Subject, Term } from '#/data/model/records.ts';
import { compareSubjects } from '#/data/model/recordTables.ts';
import type {
  SchedulePayload,
  SharedLesson,
  SharedLessonChange,
  SharedSubject,
} from '#/data/model/schedulePayload.ts';
import type { WeekRotation } from '#/data/model/settings.ts';
import { lessonInActiveTerm } from '#/data/model/terms.ts';
import type { AppData } from '#/data/store/core/types.ts';

/** Changes are dated midnight. Two days back from now, the earliest midnight is yesterday's. */
const CHANGES_DAYS_BACK = 2;
const CHANGES_DAYS_AHEAD = 14;

/** Which timetable is shared, and under which names. */
export interface TimetableSource {
  schoolYearId: string;
  /** Chooses the timetable if each of the upper school's two years has its own. */
  term: Term;
  ownerName?: string;
  schoolYearName?: string;
}

/** The timetable that the pupil sees; null without an active school year. */
export function activeTimetableSource(state: AppData): TimetableSource | null {
  const year = state.schoolYears.find(({ id }) => id === state.activeSchoolYearId);
  return year ? sourceOf(year, state.activeTerm, state) : null;
}

/** The timetable that friends see, also while the pupil looks at an earlier year. */
export function presentTimetableSource(state: AppData): TimetableSource | null {
  const year = state.schoolYears.find(({ active }) => active);
  return year ? sourceOf(year, state.presentTerm, state) : null;
}

function sourceOf(year: SchoolYear, term: Term, state: AppData): TimetableSource {
  return {
    schoolYearId: year.id,
    term,
    ownerName: state.settings?.name,
    schoolYearName: year.name,
  };
}

/** Reads the database, so that it works for any school year. */
export async function buildSchedulePayload(source: TimetableSource): Promise<SchedulePayload> {
  const { schoolYearId, term, ownerName, schoolYearName } = source;
  const [from, to] = [-CHANGES_DAYS_BACK, CHANGES_DAYS_AHEAD].map((days) =>
    addDays(now(), days).getTime(),
  );
  const [year, settings, allSubjects, allLessons, nearChanges] = await Promise.all([
    db.schoolYears.get(schoolYearId),
    db.settings.get('app'),
    db.subjects.toArray(),
    db.lessons.toArray(),
    db.lessonChanges.where('date').between(from, to, true, true).toArray(),
  ]);

  const rotation = settings?.weekRotation;
  // The receiver gets the subjects in the pupil's order.
  const subjects = allSubjects
    .filter((subject) => subject.schoolYearId === schoolYearId)
    .sort(compareSubjects);
  const lessons = allLessons.filter(
    (lesson) =>
      subjects.some(({ id }) => id === lesson.subjectId) &&
      lessonInActiveTerm(lesson, year ?? null, term),
  );
  const changes = countingChanges(nearChanges)
    .filter((change) => lessons.some(({ id }) => id === change.lessonId))
    .map((change) => sharedChange(change, allSubjects));
  return {
    version: 1,
    ownerName,
    schoolYearName,
    weekRotation: sharedRotation(rotation),
    subjects: subjects.map(sharedSubject),
    lessons: lessons.map((lesson) => sharedLesson(lesson, rotation)),
    changes: changes.length > 0 ? changes : undefined,
  };
}

/** Keeps one change per lesson and day: shared changes lack the fields that decide between two. */
function countingChanges(changes: LessonChange[]): LessonChange[] {
  return changes.filter(
    (change) =>
      !changes.some(
        (other) =>
          other.lessonId === change.lessonId &&
          other.date === change.date &&
          lessonChangeWins(other, change),
      ),
  );
}

function sharedRotation(rotation: WeekRotation | undefined): SchedulePayload['weekRotation'] {
  if (!rotation || rotation.weeks.length < 2) return undefined;
  const { pattern, anchorMonday, anchorIndex, skipHolidayWeeks } = rotation;
  return { pattern: weekNames(pattern, rotation), anchorMonday, anchorIndex, skipHolidayWeeks };
}

function sharedSubject(subject: Subject): SharedSubject {
  const { id, name, short, color, icon, category, system, teacher, room, createdAt } = subject;
  return { id, name, short, color, icon, category, system, teacher, room, createdAt };
}

function sharedLesson(lesson: Lesson, rotation: WeekRotation | undefined): SharedLesson {
  const { id, subjectId, weekday, start, end, room } = lesson;
  const weeks = lesson.weeks?.length ? weekNames(lesson.weeks, rotation) : undefined;
  return { id, subjectId, weekday, start, end, room, weeks };
}

function sharedChange(change: LessonChange, subjects: Subject[]): SharedLessonChange {
  const { date, lessonId, kind, subjectId, start, end, room } = change;
  const substitute = subjects.find(({ id }) => id === subjectId);
  const subject = { subjectId, subjectName: substitute?.name, subjectColor: substitute?.color };
  return { date, lessonId, kind, ...subject, start, end, room };
}

function weekNames(weekIds: string[], rotation: WeekRotation | undefined): string[] {
  return weekIds.flatMap((weekId) => rotation?.weeks.find(({ id }) => id === weekId)?.name ?? []);
}
