import { toggleInList } from '#/data/base/toggleInList.ts';
import type { GradingSystem, Region, SchoolType, Subject } from '#/data/model/records.ts';
import {
  freeSubjectColor,
  GRADE_LEVELS,
  gradeLevelsForSchoolType,
  isBeruflichSchoolType,
} from '#/data/model/schoolConstants.ts';
import {
  type AppSettings,
  DEFAULT_NOTIFICATION_SETTINGS,
  DEFAULT_SETTINGS,
} from '#/data/model/settings.ts';
import { findKnownSubject } from '#/data/subjects/findSubject.ts';
import type { KnownSubject } from '#/data/subjects/subjectCatalogue.ts';
import { subjectNamesMatch } from '#/data/subjects/subjectNames.ts';
import type { NewSchoolYearInput, NewYearLesson } from '#/data/years/newSchoolYear.ts';
import { gradingSystemFor } from '#/data/years/schoolSetup.ts';

/** Without a school, with a school alone, in a class, or in the courses of the upper school. */
export type SchoolMode = 'none' | 'school' | 'class' | 'upper';

/** Known by its exact name while the setup lasts. */
export type OnboardingSubject = Pick<
  Subject,
  'name' | 'short' | 'color' | 'category' | 'system' | 'icon' | 'teacher' | 'room'
>;

export type OnboardingLesson = NewYearLesson;

/** What the pupil has said so far; empty texts and null mean no answer. */
export interface OnboardingAnswers {
  name: string;
  /** A data URL, or the address of the uploaded picture. */
  avatar: string;
  /** YYYY-MM-DD */
  birthDate: string;
  /** The pupil goes on without an account. */
  noAccount: boolean;

  schoolId: string;
  /** The name of the school. */
  school: string;
  /** Null with a school: the question for the class is still open. */
  schoolMode: SchoolMode | null;
  /** Empty for a class without a letter, null for no class. */
  classLetter: string | null;
  courseIds: string[];
  region: Region;
  schoolType: SchoolType | null;
  /** The grade level in digits. */
  classLevel: string;
  /** The Abitur comes after grade 12. */
  oberG8: boolean;
  fachrichtung: string;

  system: GradingSystem;
  subjects: OnboardingSubject[];
  lessons: OnboardingLesson[];
  /** Of a friend's timetable. */
  weekRotation?: NewSchoolYearInput['weekRotation'];

  notifications: AppSettings['notifications'];
  colorTheme: AppSettings['colorTheme'];
  themeMode: AppSettings['theme'];
  bgPattern: AppSettings['bgPattern'];
  homeWallpaper: AppSettings['homeWallpaper'];
  homeEmojis: AppSettings['homeEmojis'];
}

export const NO_ANSWERS: OnboardingAnswers = {
  name: '',
  avatar: '',
  birthDate: '',
  noAccount: false,
  schoolId: '',
  school: '',
  schoolMode: null,
  classLetter: null,
  courseIds: [],
  region: { country: 'DE' },
  schoolType: null,
  classLevel: '',
  oberG8: false,
  fachrichtung: '',
  system: 'deutschland',
  subjects: [],
  lessons: [],
  notifications: DEFAULT_NOTIFICATION_SETTINGS,
  colorTheme: 'midnight',
  themeMode: 'auto',
  bgPattern: 'none',
  homeWallpaper: 'none',
  homeEmojis: DEFAULT_SETTINGS.homeEmojis,
};

/** Who goes through the setup once more keeps person, look and reminders, or answers anew. */
export function answersAfter(settings: AppSettings): OnboardingAnswers {
  const { notifications, colorTheme, theme, bgPattern, homeWallpaper, homeEmojis } = settings;
  const look = { colorTheme, themeMode: theme, bgPattern, homeWallpaper, homeEmojis };
  const { name = '', avatarUrl: avatar = '', birthDate = '' } = settings;
  return { ...NO_ANSWERS, name, avatar, birthDate, ...look, notifications };
}

export function gradeOf({ classLevel }: OnboardingAnswers): number | null {
  const level = Number.parseInt(classLevel, 10);
  return Number.isNaN(level) ? null : level;
}

/** FOS and BOS are no upper school of this kind, also where they give points. */
export function isUpperSchool({ system, schoolType }: OnboardingAnswers): boolean {
  return system === 'oberstufe' && !isBeruflichSchoolType(schoolType);
}

export function offeredGradeLevels(
  schoolType: SchoolType | null,
  region: Region,
): readonly number[] {
  return schoolType ? gradeLevelsForSchoolType(schoolType, region.subdivision) : GRADE_LEVELS;
}

// Many answers follow from each other. The functions below change one and keep the others true.

/** What the setup reads of a school. */
export interface ChosenSchool {
  id: string;
  name: string;
  /** Such as DE-BY. */
  regionSubdivision?: string | null;
}

export function withSchool(answers: OnboardingAnswers, school: ChosenSchool): OnboardingAnswers {
  return settled({
    ...answers,
    schoolId: school.id,
    school: school.name,
    region: { country: 'DE', subdivision: school.regionSubdivision ?? undefined },
    schoolMode: null,
    classLetter: null,
    courseIds: [],
  });
}

/** Opens the question for the school again, also for schools in other states. */
export function withSchoolOpen(answers: OnboardingAnswers): OnboardingAnswers {
  const region = answers.schoolId ? { country: answers.region.country } : answers.region;
  return settled({ ...answers, schoolId: '', school: '', schoolMode: null, region });
}

export function withoutSchool(answers: OnboardingAnswers): OnboardingAnswers {
  return withoutClass(withSchoolOpen(answers));
}

export function withRegion(answers: OnboardingAnswers, region: Region): OnboardingAnswers {
  return settled({ ...answers, region });
}

export function withSchoolType(
  answers: OnboardingAnswers,
  schoolType: SchoolType | null,
): OnboardingAnswers {
  const fachrichtung = isBeruflichSchoolType(schoolType) ? answers.fachrichtung : '';
  return settled({ ...answers, schoolType, fachrichtung });
}

export function withGrade(answers: OnboardingAnswers, level: number): OnboardingAnswers {
  const kept = level === gradeOf(answers) ? answers : withoutClass(answers);
  const oberG8 = level === 13 ? false : answers.oberG8;
  return settled({ ...kept, classLevel: String(level), oberG8 });
}

export function withAbiturYear(answers: OnboardingAnswers, oberG8: boolean): OnboardingAnswers {
  return settled({ ...withoutClass(answers), oberG8 });
}

/** Empty for a class without a letter, null for no class. */
export function withClassLetter(
  answers: OnboardingAnswers,
  classLetter: string | null,
): OnboardingAnswers {
  return { ...answers, classLetter, schoolMode: classLetter === null ? 'school' : 'class' };
}

export function withCourses(answers: OnboardingAnswers, courseIds: string[]): OnboardingAnswers {
  return { ...answers, courseIds, schoolMode: 'upper' };
}

/** A ticked course brings its subject along, which stays when the tick is removed. */
export function withCourseToggled(
  answers: OnboardingAnswers,
  { id, subjectName }: { id: string; subjectName: string | null },
): OnboardingAnswers {
  const toggled = withCourses(answers, toggleInList(answers.courseIds, id));
  if (!subjectName || answers.courseIds.includes(id)) return toggled;

  const known = findKnownSubject(subjectName);
  if (!known) return withOwnSubject(toggled, subjectName);
  const isChosen = answers.subjects.some(({ name }) => subjectNamesMatch(name, known.name));
  return isChosen ? toggled : withSubject(toggled, known.name, known.short, known.category);
}

/** The subjects that are chosen already follow: nowhere in the setup has one a scale of its own. */
export function withSystem(answers: OnboardingAnswers, system: GradingSystem): OnboardingAnswers {
  const subjects = answers.subjects.map((subject) => ({ ...subject, system }));
  return { ...answers, system, subjects };
}

/** Adds a known subject in the colour that the catalogue showed, or removes it with its lessons. */
export function withSubjectToggled(
  answers: OnboardingAnswers,
  { name, short, category }: Pick<KnownSubject, 'name' | 'short' | 'category'>,
  color?: string,
): OnboardingAnswers {
  const isChosen = answers.subjects.some((subject) => subject.name === name);
  return isChosen
    ? withoutSubject(answers, name)
    : withSubject(answers, name, short, category, color);
}

export function withOwnSubject(answers: OnboardingAnswers, text: string): OnboardingAnswers {
  const name = text.trim();
  const isKnown = answers.subjects.some((subject) => subjectNamesMatch(subject.name, name));
  return name === '' || isKnown
    ? answers
    : withSubject(answers, name, name.slice(0, 2), 'nebenfach');
}

export function withoutSubject(answers: OnboardingAnswers, name: string): OnboardingAnswers {
  return {
    ...answers,
    subjects: answers.subjects.filter((subject) => subject.name !== name),
    lessons: answers.lessons.filter((lesson) => lesson.subjectName !== name),
  };
}

function withSubject(
  answers: OnboardingAnswers,
  name: string,
  short: string,
  category: string,
  shownColor?: string,
): OnboardingAnswers {
  const { subjects, system } = answers;
  const color =
    shownColor ??
    freeSubjectColor(
      subjects.length,
      subjects.map((other) => other.color),
    );
  return { ...answers, subjects: [...subjects, { name, short, color, category, system }] };
}

/** The class belongs to a grade level of a school, and is asked for again with another one. */
function withoutClass(answers: OnboardingAnswers): OnboardingAnswers {
  const schoolMode = answers.schoolId ? null : 'none';
  return { ...answers, schoolMode, classLetter: null, courseIds: [] };
}

/** Drops a grade level that the school does not have, and derives the grading system. */
function settled(answers: OnboardingAnswers): OnboardingAnswers {
  const { region, schoolType, oberG8 } = answers;
  const grade = gradeOf(answers);
  if (grade !== null && !offeredGradeLevels(schoolType, region).includes(grade)) {
    return settled({ ...withoutClass(answers), classLevel: '' });
  }
  return withSystem(answers, gradingSystemFor(region, grade, oberG8, schoolType));
}
