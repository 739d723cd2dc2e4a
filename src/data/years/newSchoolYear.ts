import { now } from '../base/clock.ts';
import { newId } from '../base/newId.ts';
import type {
  Grade,
  GradingSystem,
  Lesson,
  Region,
  SchoolPeriod,
  SchoolType,
  SchoolYear,
  Subject,
  Term,
} from '../model/records.ts';
import type { AppSettings, WeekRotation } from '../model/settings.ts';
import { defaultAbschlussSettings } from '../subjects/abschlussDefaults.ts';
import { findSubjectByName } from '../subjects/findSubject.ts';
import { newSubjectCategory } from '../subjects/subjectNames.ts';
import {
  type DraftLesson,
  type NamedRotation,
  rotationByNames,
  weekIdsByNames,
} from '../timetable/timetableDraft.ts';
import { deriveSchoolPeriods } from './schoolPeriods.ts';
import { cohortLabel, startYearOf } from './schoolYears.ts';

/** What the pupil says about a subject of the new year. */
export interface NewYearSubject
  extends Omit<Subject, 'id' | 'schoolYearId' | 'category' | 'createdAt' | 'updatedAt'> {
  category?: string;
  /** The subject of an earlier year whose grades it takes over. */
  sourceSubjectId?: string;
}

export type NewYearLesson = DraftLesson;

/** The answers of the wizards that start a school year. */
export interface NewSchoolYearInput {
  /** Stays the same when the wizard tries again. */
  requestId: string;
  name: string;
  startDate: number;
  /** YYYY-MM-DD from which on the year could be created, as far as known. */
  releaseDate?: string;
  schoolId?: string | null;
  schoolType?: SchoolType | null;
  region: Region;
  /** The usual grading system from now on. */
  system: GradingSystem;
  colorTheme?: string;
  oberstufe?: boolean;
  oberstufeJahrgaenge?: [number, number];
  gradeLevel?: number | null;
  fachrichtung?: string;
  /** The year ends with the final exams of the Realschule. */
  abschluss?: boolean;
  subjects: NewYearSubject[];
  lessons: NewYearLesson[];
  /** Absent: the rotation weeks stay as they are. */
  weekRotation?: NamedRotation | null;
  sourceGrades?: Grade[];
  /** Absent: all. */
  copiedGradeTerms?: Term[];
  /** Absent: yes. */
  archivePrevious?: boolean;
  /** The half-year in which the new year is opened. */
  startActiveTerm?: Term;
}

/** A complete new school year that is not stored yet. */
export interface BuiltSchoolYear {
  requestId: string;
  releaseDate?: string;
  archivePrevious: boolean;
  year: SchoolYear;
  /** The other years, none of them active any more. */
  previousYears: SchoolYear[];
  periods: SchoolPeriod[];
  currentPeriod: SchoolPeriod;
  subjects: Subject[];
  lessons: Lesson[];
  copiedGrades: Grade[];
  /** Absent when the rotation weeks stay as they are. */
  weekRotation?: WeekRotation;
  settings: AppSettings;
  startActiveTerm?: Term;
}

/** The class and the courses that the backend joins together with a new school year. */
export interface GroupSelection {
  schoolId: string | null;
  joinClass: boolean;
  gradeLevel: number | null;
  /** Empty for a class without a letter; null when no class is joined. */
  classLetter: string | null;
  courseIds: string[];
  /** Roughly where the device is, for schools that check it. */
  latitude?: number | null;
  longitude?: number | null;
}

export function buildNewSchoolYear(
  input: NewSchoolYearInput,
  existingYears: SchoolYear[],
  settings: AppSettings,
  makeId = newId,
  time = now(),
): BuiltSchoolYear {
  const year = buildYear(input, makeId(), time);
  const { subjects, idsBySource } = buildSubjects(input, settings, year.id, makeId, time);
  if (input.abschluss && !input.oberstufe) year.abschluss = defaultAbschlussSettings(subjects);

  const periods = deriveSchoolPeriods(year, [], makeId, time);
  const currentPeriod = periods[0];
  if (!currentPeriod) {
    throw new Error('Für das neue Schuljahr konnte keine Schulperiode angelegt werden.');
  }
  const archivePrevious = input.archivePrevious ?? true;
  const newRotation = rotationByNames(input.weekRotation, settings.weekRotation, makeId);
  const weekRotation = newRotation ?? settings.weekRotation;
  return {
    requestId: input.requestId,
    releaseDate: input.releaseDate,
    archivePrevious,
    year,
    previousYears: existingYears.map((other) => {
      const isPast = other.cohort !== year.cohort && other.startDate < year.startDate;
      const archived = (archivePrevious && isPast) || other.archived;
      return { ...other, active: false, archived, updatedAt: time };
    }),
    periods,
    currentPeriod,
    subjects,
    lessons: buildLessons(input.lessons, subjects, weekRotation, makeId, time),
    copiedGrades: copyGrades(input, idsBySource, year.id, makeId, time),
    weekRotation: newRotation,
    settings: {
      ...settings,
      ...(weekRotation && { weekRotation }),
      id: 'app',
      system: input.system,
      colorTheme: input.colorTheme ?? settings.colorTheme,
      schoolType: input.schoolType ?? settings.schoolType,
      region: { ...input.region },
      schoolFinished: false,
      schoolSelectionUpdatedAt: time,
    },
    startActiveTerm: input.startActiveTerm,
  };
}

/** Today's settings with what the new year decides; the others may have changed since it was built. */
export function settingsForYear(
  { settings, weekRotation }: BuiltSchoolYear,
  current: AppSettings,
): AppSettings {
  const { system, colorTheme, schoolType, region, schoolFinished, schoolSelectionUpdatedAt } =
    settings;
  return {
    ...current,
    ...(weekRotation && { weekRotation }),
    system,
    colorTheme,
    schoolType,
    region,
    schoolFinished,
    schoolSelectionUpdatedAt,
  };
}

/** The selection as the backend takes it. */
export function normalizeGroupSelection(selection: GroupSelection): GroupSelection {
  const { schoolId, joinClass, gradeLevel, classLetter, courseIds } = selection;
  if (!schoolId) {
    return { schoolId: null, joinClass: false, gradeLevel, classLetter: null, courseIds: [] };
  }
  return {
    ...selection,
    classLetter: joinClass ? (classLetter ?? '') : null,
    courseIds: [...new Set(courseIds)],
  };
}

function buildYear(input: NewSchoolYearInput, id: string, time: number): SchoolYear {
  const cohort = cohortLabel(startYearOf(input.startDate), input.oberstufe);
  const year: SchoolYear = {
    id,
    name: input.name.trim() || cohort,
    startDate: input.startDate,
    active: true,
    cohort,
    archived: false,
    schoolId: input.schoolId ?? null,
    schoolType: input.schoolType ?? null,
    region: { ...input.region },
    gradeLevel: input.gradeLevel ?? undefined,
    fachrichtung: input.fachrichtung?.trim() || undefined,
    createdAt: time,
    updatedAt: time,
  };
  if (!input.oberstufe) return year;
  return { ...year, oberstufe: true, oberstufeJahrgaenge: input.oberstufeJahrgaenge ?? [12, 13] };
}

function buildSubjects(
  input: NewSchoolYearInput,
  settings: AppSettings,
  schoolYearId: string,
  makeId: () => string,
  time: number,
) {
  const usualProfile = settings.gradingConfig.deutschland.defaultProfile;
  const idsBySource = new Map<string, string>();
  const subjects = input.subjects.map(({ sourceSubjectId, ...fields }, index): Subject => {
    const id = makeId();
    if (sourceSubjectId) idsBySource.set(sourceSubjectId, id);
    const { gradingProfile = fields.system === 'deutschland' ? usualProfile : undefined } = fields;
    return {
      ...fields,
      id,
      category: newSubjectCategory(fields),
      gradingProfile: gradingProfile && { ...gradingProfile },
      position: fields.position ?? index,
      schoolYearId,
      createdAt: time,
      updatedAt: time,
    };
  });
  return { subjects, idsBySource };
}

function buildLessons(
  lessons: NewYearLesson[],
  subjects: Subject[],
  rotation: WeekRotation | undefined,
  makeId: () => string,
  time: number,
): Lesson[] {
  return lessons.flatMap(({ subjectName, weekday, start, end, room, weeks: weekNames }) => {
    const subject = findSubjectByName(subjectName, subjects);
    if (!subject) return [];
    const { id: subjectId, schoolYearId } = subject;
    const lesson = { id: makeId(), subjectId, schoolYearId, weekday, start, end, updatedAt: time };
    const weeks = weekIdsByNames(weekNames, rotation);
    return [{ ...lesson, ...(room && { room }), ...(weeks && { weeks }) }];
  });
}

/** The grades of subjects that go on, as when a pupil repeats the second year of the upper school. */
function copyGrades(
  { sourceGrades = [], copiedGradeTerms }: NewSchoolYearInput,
  idsBySource: Map<string, string>,
  schoolYearId: string,
  makeId: () => string,
  time: number,
): Grade[] {
  return sourceGrades.flatMap((grade) => {
    const subjectId = idsBySource.get(grade.subjectId);
    const term = grade.term ?? 1;
    if (!subjectId || copiedGradeTerms?.includes(term) === false) return [];
    const stamps = { createdAt: time, updatedAt: time };
    return [{ ...grade, ...stamps, id: makeId(), subjectId, schoolYearId, term }];
  });
}
