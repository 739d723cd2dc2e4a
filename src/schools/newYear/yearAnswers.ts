import { toggleInList } from '#/data/base/toggleInList.ts';
import { yearOfIsoDate } from '#/data/calendar/schoolDays.ts';
import type { Grade, GradingSystem, Region, SchoolType, SchoolYear } from '#/data/model/records.ts';
import {
  freeSubjectColor,
  gradeLevelsForSchoolType,
  isBeruflichSchoolType,
  isGymnasiumQPhase,
  isRealschuleAbschlussYear,
} from '#/data/model/schoolConstants.ts';
import type { AppSettings } from '#/data/model/settings.ts';
import type {
  NewSchoolYearInput,
  NewYearLesson,
  NewYearSubject,
} from '#/data/years/newSchoolYear.ts';
import {
  type NextYearChoice,
  nextYearClassInfo,
  regionOffersBerufsoberschule,
  vocationalUpperSystem,
} from '#/data/years/schoolSetup.ts';
import { defaultSchoolYearStart, startYearOf } from '#/data/years/schoolYears.ts';
import { isThemeId, type ThemeId } from '#/shell/appearance/themes.ts';
import { nameKey } from '#/timetable/capture/draftRows.ts';

export type TransitionMode = NextYearChoice;

/** How much of the upper school is repeated. */
export type RepeatVariant = 'q2-only' | 'full';

export interface ClassChoice {
  joinClass: boolean;
  /** Empty or null for a class without a letter. */
  classLetter: string | null;
}

/** What the pupil has said about the new school year so far. */
export interface YearAnswers {
  /** Null until the question how school goes on is answered. */
  transitionMode: TransitionMode | null;
  repeatVariant: RepeatVariant | null;

  name: string;
  /** YYYY-MM-DD, or empty. */
  startDate: string;
  /** The first school day no longer replaces the date. */
  isStartDateByHand: boolean;
  targetStartYear: number;
  region: Region;

  schoolType: SchoolType | null;
  gradeLevel: number | null;
  /** The upper school runs over grades 11 and 12. */
  oberG8: boolean;
  isAbschluss: boolean;
  regularSystem: GradingSystem;
  /** Of a FOS or BOS; null until it is chosen. */
  berufSystem: GradingSystem | null;
  fachrichtung: string;

  /** Null while the suggestion holds. */
  classChoice: ClassChoice | null;
  courseIds: string[];

  subjects: NewYearSubject[];
  lessons: NewYearLesson[];
  /** Of a friend's timetable. */
  weekRotation?: NewSchoolYearInput['weekRotation'];
  sourceGrades: Grade[];
  colorTheme: ThemeId;
}

export type YearChange = (answers: YearAnswers) => YearAnswers;

export function firstYearAnswers(
  activeYear: SchoolYear | undefined,
  settings: Pick<AppSettings, 'region' | 'schoolType' | 'colorTheme'>,
): YearAnswers {
  return {
    transitionMode: activeYear ? null : 'extra',
    repeatVariant: null,
    name: '',
    startDate: '',
    isStartDateByHand: false,
    targetStartYear: activeYear
      ? startYearOf(activeYear.startDate) + (activeYear.oberstufe ? 2 : 1)
      : startYearOf(defaultSchoolYearStart()),
    region: { ...(activeYear?.region ?? settings.region ?? { country: 'DE' }) },
    schoolType: settings.schoolType ?? null,
    gradeLevel: null,
    oberG8: false,
    isAbschluss: false,
    regularSystem: 'deutschland',
    berufSystem: null,
    fachrichtung: activeYear?.fachrichtung ?? '',
    classChoice: null,
    courseIds: [],
    subjects: [],
    lessons: [],
    sourceGrades: [],
    colorTheme: isThemeId(settings.colorTheme) ? settings.colorTheme : 'midnight',
  };
}

export function isOberstufe({ schoolType, gradeLevel }: YearAnswers): boolean {
  return isGymnasiumQPhase(schoolType, gradeLevel);
}

/**
 * The grade in which the year begins. It decides the school period, and so where courses are joined;
 * the choice "Q" is level 12 for both grades of the upper school.
 */
export function entryLevel(answers: YearAnswers): number | null {
  if (!isOberstufe(answers)) return answers.gradeLevel;
  const firstLevel = answers.oberG8 ? 11 : 12;
  return answers.repeatVariant === 'q2-only' ? firstLevel + 1 : firstLevel;
}

export function systemOf(answers: YearAnswers): GradingSystem {
  if (isOberstufe(answers)) return 'oberstufe';
  if (isBeruflichSchoolType(answers.schoolType)) return answers.berufSystem ?? 'deutschland';
  return answers.regularSystem;
}

// The functions below change one answer and keep those true that depend on it.

export function withTransition(
  answers: YearAnswers,
  activeYear: SchoolYear | undefined,
  transitionMode: TransitionMode,
  repeatVariant: RepeatVariant | null = null,
): YearAnswers {
  const preset = nextYearClassInfo(transitionMode, activeYear);
  // An upper-school year may be stored with level 11 or 13; here it is always Gymnasium 12.
  const { schoolType, gradeLevel } = preset.oberstufe ? nextYearClassInfo('upper', null) : preset;
  return {
    ...answers,
    transitionMode,
    repeatVariant,
    schoolType,
    gradeLevel,
    berufSystem: vocationalUpperSystem(answers.region),
    oberG8: Boolean(activeYear?.oberstufe) && activeYear?.oberstufeJahrgaenge?.[0] === 11,
    isAbschluss: isRealschuleAbschlussYear(schoolType, gradeLevel),
    classChoice: null,
    courseIds: [],
    subjects: [],
    lessons: [],
    sourceGrades: [],
  };
}

export function withStartDate(answers: YearAnswers, startDate: string): YearAnswers {
  const targetStartYear = yearOfIsoDate(startDate) ?? answers.targetStartYear;
  // Courses belong to the cohort of one year.
  const courseIds = targetStartYear === answers.targetStartYear ? answers.courseIds : [];
  return { ...answers, startDate, isStartDateByHand: true, targetStartYear, courseIds };
}

export function withRegion(answers: YearAnswers, region: Region): YearAnswers {
  const isTypeGone = answers.schoolType === 'B' && !regionOffersBerufsoberschule(region);
  const schoolType = isTypeGone ? null : answers.schoolType;
  const isVocational = isBeruflichSchoolType(schoolType);
  return {
    ...answers,
    region,
    isStartDateByHand: false,
    schoolType,
    gradeLevel: offeredLevel(answers.gradeLevel, schoolType, region),
    berufSystem: isVocational ? vocationalUpperSystem(region) : answers.berufSystem,
  };
}

export function withSchoolType(answers: YearAnswers, schoolType: SchoolType | null): YearAnswers {
  const { region, gradeLevel } = answers;
  const turnsVocational =
    isBeruflichSchoolType(schoolType) && !isBeruflichSchoolType(answers.schoolType);
  const berufSystem = turnsVocational ? vocationalUpperSystem(region) : answers.berufSystem;
  const keptLevel = offeredLevel(gradeLevel, schoolType, region);
  return withGradeLevel({ ...answers, schoolType, berufSystem }, keptLevel);
}

export function withGradeLevel(answers: YearAnswers, gradeLevel: number | null): YearAnswers {
  const isAbschluss = isRealschuleAbschlussYear(answers.schoolType, gradeLevel);
  return { ...answers, gradeLevel, isAbschluss, courseIds: [] };
}

export function withG8(answers: YearAnswers, oberG8: boolean): YearAnswers {
  return oberG8 === answers.oberG8 ? answers : { ...answers, oberG8, courseIds: [] };
}

/** A chosen course brings its subject along, which stays when the course is dropped. */
export function withCourseToggled(
  answers: YearAnswers,
  { id, subjectName }: { id: string; subjectName: string | null },
): YearAnswers {
  const toggled = { ...answers, courseIds: toggleInList(answers.courseIds, id) };
  const name = subjectName?.trim();
  if (!name || answers.courseIds.includes(id)) return toggled;
  if (answers.subjects.some((subject) => nameKey(subject.name) === nameKey(name))) return toggled;
  return withSubject(toggled, { name, short: name.slice(0, 2), category: 'nebenfach' });
}

export type PickedSubject = Pick<NewYearSubject, 'name' | 'short' | 'category' | 'isCustom'>;

/** Changes nothing when a subject of exactly this name is there. */
export function withSubject(
  answers: YearAnswers,
  { name, short, category, isCustom }: PickedSubject,
  shownColor?: string,
): YearAnswers {
  const { subjects } = answers;
  if (subjects.some((subject) => subject.name === name)) return answers;
  const takenColors = subjects.map(({ color }) => color);
  const color = shownColor ?? freeSubjectColor(subjects.length, takenColors);
  const subject = { name, short, category, color, system: systemOf(answers) };
  return { ...answers, subjects: [...subjects, isCustom ? { ...subject, isCustom } : subject] };
}

export function withoutSubject(answers: YearAnswers, name: string): YearAnswers {
  return { ...answers, subjects: answers.subjects.filter((subject) => subject.name !== name) };
}

function offeredLevel(level: number | null, schoolType: SchoolType | null, region: Region) {
  const levels = gradeLevelsForSchoolType(schoolType, region.subdivision);
  return level !== null && levels.includes(level) ? level : null;
}
