import { newId } from '../base/newId.ts';
import type { Lesson, SchoolYear, Subject } from '../model/records.ts';
import type { AppSettings } from '../model/settings.ts';
import { defaultAbschlussSettings } from '../subjects/abschlussDefaults.ts';
import { defaultSchoolYearName, normalizeSchoolYear } from './schoolYears.ts';

type OptionalField =
  | 'endDate'
  | 'cohort'
  | 'schoolId'
  | 'schoolType'
  | 'region'
  | 'oberstufe'
  | 'oberstufeJahrgaenge'
  | 'gradeLevel';

/** Input for a new year; school, school type and region default to those of the settings. */
export interface SchoolYearInput extends Partial<Pick<SchoolYear, OptionalField>> {
  /** If empty, the year gets the usual name, such as 2026/27. */
  name: string;
  startDate: number;
  /** Whether the year ends with the final exams of the Realschule. */
  abschluss?: boolean;
  copySubjectsFromYearId?: string;
  /** Copies the lessons of the copied subjects too. */
  copyLessonsFromYearId?: string;
}

export function buildSchoolYear(
  input: SchoolYearInput,
  id: string,
  subjects: Subject[],
  settings: AppSettings | null,
  time: number,
): SchoolYear {
  const {
    copySubjectsFromYearId: _subjects,
    copyLessonsFromYearId: _lessons,
    abschluss,
    oberstufe,
    ...fields
  } = input;
  const year: SchoolYear = {
    ...fields,
    id,
    name: input.name.trim() || defaultSchoolYearName(time),
    active: true,
    oberstufe: oberstufe || undefined,
    oberstufeJahrgaenge: oberstufe ? (input.oberstufeJahrgaenge ?? [12, 13]) : undefined,
    abschluss: abschluss && !oberstufe ? defaultAbschlussSettings(subjects) : undefined,
    createdAt: time,
    updatedAt: time,
  };
  return normalizeSchoolYear(year, settings, time);
}

export function copyOfTimetable(
  subjects: Subject[],
  lessons: Lesson[],
  schoolYearId: string,
  time: number,
): { subjects: Subject[]; lessons: Lesson[] } {
  const newIds = new Map(subjects.map(({ id }) => [id, newId()]));
  const stamps = { schoolYearId, updatedAt: time };
  return {
    subjects: subjects.map((subject) => ({
      ...subject,
      ...stamps,
      id: newIds.get(subject.id) ?? '',
      createdAt: time,
    })),
    lessons: lessons.flatMap((lesson) => {
      const subjectId = newIds.get(lesson.subjectId);
      return subjectId ? [{ ...lesson, ...stamps, id: newId(), subjectId }] : [];
    }),
  };
}

export function patchedYear(
  stored: SchoolYear,
  patch: Partial<SchoolYear>,
  settings: AppSettings | null,
): SchoolYear {
  const year = { ...stored, ...patch, id: stored.id };
  const isOtherCohort =
    year.startDate !== stored.startDate || Boolean(year.oberstufe) !== Boolean(stored.oberstufe);
  if (isOtherCohort) year.cohort = patch.cohort;
  return normalizeSchoolYear(year, settings);
}
