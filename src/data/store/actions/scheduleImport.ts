import { now } from '../../base/clock.ts';
import { newId } from '../../base/newId.ts';
import { normalizeWeekRotation } from '../../calendar/weekRotation.ts';
import type { GradingSystem, Lesson, SchoolYear, Subject } from '../../model/records.ts';
import type { SchedulePayload } from '../../model/schedulePayload.ts';
import { normalizeSubjectCategory } from '../../model/schoolConstants.ts';
import type { AppSettings, WeekRotation } from '../../model/settings.ts';
import { findSubjectByName } from '../../subjects/findSubject.ts';

export interface ScheduleImportResult {
  subjectsAdded: number;
  subjectsMatched: number;
  lessonsAdded: number;
  lessonsReplaced: number;
}

/** What the timetable of somebody else meets here. */
export interface ScheduleImportTarget {
  year: SchoolYear;
  /** Of the year. */
  subjects: Subject[];
  /** Of every year. */
  lessons: Lesson[];
  settings: AppSettings;
}

export interface ScheduleImportPlan {
  subjects: Subject[];
  lessons: Lesson[];
  removedLessonIds: string[];
  /** Absent when the rotation stays. */
  weekRotation?: WeekRotation;
  result: ScheduleImportResult;
}

/** Fits a shared timetable into the year: its subjects by name, its weeks by name. */
export function planScheduleImport(
  payload: SchedulePayload,
  replaces: boolean,
  target: ScheduleImportTarget,
): ScheduleImportPlan {
  const { year, settings } = target;
  const { added, idFor, matchedCount } = matchSubjects(payload, target);
  const rotation = importedRotation(payload, replaces ? undefined : settings.weekRotation);
  const weeks = (rotation ?? settings.weekRotation)?.weeks ?? [];
  const weekIds = new Map(
    payload.weekRotation ? weeks.map(({ id, name }) => [name.toLowerCase(), id]) : [],
  );

  const lessons = payload.lessons.map((lesson): Lesson => {
    const lessonWeeks = (lesson.weeks ?? []).flatMap(
      (name) => weekIds.get(name.toLowerCase()) ?? [],
    );
    return {
      id: newId(),
      subjectId: idFor.get(lesson.subjectId) ?? lesson.subjectId,
      weekday: lesson.weekday,
      start: lesson.start,
      end: lesson.end,
      room: lesson.room,
      weeks: lessonWeeks.length > 0 ? lessonWeeks : undefined,
      schoolYearId: year.id,
    };
  });

  const replaced = replaces
    ? target.lessons.filter(({ schoolYearId }) => schoolYearId === year.id)
    : [];
  const kept = target.lessons.filter((lesson) => !replaced.includes(lesson));
  return {
    subjects: added,
    lessons: rotation ? [...lessons, ...withoutUnknownWeeks(kept, rotation)] : lessons,
    removedLessonIds: replaced.map(({ id }) => id),
    weekRotation: rotation,
    result: {
      subjectsAdded: added.length,
      subjectsMatched: matchedCount,
      lessonsAdded: lessons.length,
      lessonsReplaced: replaced.length,
    },
  };
}

function matchSubjects(
  payload: SchedulePayload,
  { year, subjects, settings }: ScheduleImportTarget,
) {
  const system: GradingSystem = year.oberstufe ? 'oberstufe' : settings.system;
  const { defaultProfile } = settings.gradingConfig.deutschland;
  const idFor = new Map<string, string>();
  const added: Subject[] = [];
  for (const shared of payload.subjects) {
    const matchingId = findSubjectByName(shared.name, subjects)?.id;
    const id = matchingId ?? newId();
    idFor.set(shared.id, id);
    if (matchingId) continue;
    added.push({
      id,
      name: shared.name,
      short: shared.short,
      color: shared.color,
      category: normalizeSubjectCategory(shared.category),
      teacher: shared.teacher,
      room: shared.room,
      system,
      gradingProfile: system === 'deutschland' ? defaultProfile : undefined,
      schoolYearId: year.id,
      createdAt: now(),
    });
  }
  return { added, idFor, matchedCount: payload.subjects.length - added.length };
}

/** New weeks named as in the shared timetable, unless there is a rotation that stays. */
function importedRotation(
  { weekRotation: shared }: SchedulePayload,
  staying: WeekRotation | undefined,
): WeekRotation | undefined {
  if (!shared?.pattern.length || staying) return undefined;
  const names = new Map(shared.pattern.toReversed().map((name) => [name.toLowerCase(), name]));
  const weeks = [...new Set(shared.pattern.map((name) => name.toLowerCase()))].map((key) => ({
    id: newId(),
    name: names.get(key) ?? key,
  }));
  const pattern = shared.pattern.map(
    (name) => weeks.find((week) => week.name.toLowerCase() === name.toLowerCase())?.id ?? '',
  );
  const { anchorMonday, anchorIndex, skipHolidayWeeks } = shared;
  return normalizeWeekRotation({ weeks, pattern, anchorMonday, anchorIndex, skipHolidayWeeks });
}

/** Lessons whose weeks are all gone run every week from now on. */
function withoutUnknownWeeks(lessons: Lesson[], { weeks }: WeekRotation): Lesson[] {
  const ids = new Set(weeks.map(({ id }) => id));
  return lessons
    .filter((lesson) => lesson.weeks?.length && !lesson.weeks.some((id) => ids.has(id)))
    .map((lesson) => ({ ...lesson, weeks: undefined }));
}
