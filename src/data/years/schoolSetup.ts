import type {
  GradingSystem,
  Region,
  SchoolPeriod,
  SchoolType,
  SchoolYear,
} from '../model/records.ts';
import {
  GRADE_LEVELS,
  gradeLevelsForSchoolType,
  isBeruflichSchoolType,
} from '../model/schoolConstants.ts';

/** The specialisations of the Fachoberschule and Berufsoberschule. */
export const FACHRICHTUNGEN = [
  'Technik',
  'Wirtschaft und Verwaltung',
  'Sozialwesen',
  'Gesundheit',
  'Gestaltung',
  'Agrarwirtschaft, Bio- und Umwelttechnologie',
  'Internationale Wirtschaft',
];

/**
 * The states in which a Gymnasium leads to the Abitur after class 12 instead of 13, each with the
 * calendar year in which the last pupils to whom this applies began class 5.
 */
const LAST_ENTRY_INTO_G8: Record<string, number | undefined> = {
  'DE-BW': 2023,
  'DE-BE': Infinity,
  'DE-BB': Infinity,
  'DE-HB': Infinity,
  'DE-HH': Infinity,
  'DE-MV': Infinity,
  'DE-SL': 2020,
  'DE-SN': Infinity,
  'DE-ST': Infinity,
  'DE-TH': Infinity,
};

/** The states in which class 11 has points although the upper school begins with class 12. */
const STATES_WITH_POINTS_IN_CLASS_11 = ['DE-BE', 'DE-HE', 'DE-NI', 'DE-RP', 'DE-SL'];

/** A pupil's school type and year group in one school year. */
export interface PlaceInSchool {
  region: Region;
  /** Null for a school whose type is not in `SchoolType`. */
  schoolType: SchoolType | null;
  gradeLevel: number | null;
  /** The calendar year in which the school year begins. */
  startYear: number;
}

/** Whether the Abitur usually follows class 12, which is possible only at a Gymnasium. */
export function isUsuallyG8({ region, schoolType, gradeLevel, startYear }: PlaceInSchool): boolean {
  if (schoolType !== 'G' || gradeLevel === null || gradeLevel > 12) return false;
  const lastEntry = LAST_ENTRY_INTO_G8[region.subdivision ?? ''] ?? 0;
  return startYear - (gradeLevel - 5) <= lastEntry;
}

/** The year groups that a wizard offers. */
export function offeredGradeLevels(schoolType: SchoolType | null, region: Region): number[] {
  if (schoolType === null) return GRADE_LEVELS;
  if (schoolType === 'H' && region.country === 'AT') return [5, 6, 7, 8];
  if (schoolType !== 'G') return gradeLevelsForSchoolType(schoolType, region.subdivision);
  const hasClass13 =
    region.country === 'DE' && LAST_ENTRY_INTO_G8[region.subdivision ?? ''] !== Infinity;
  return hasClass13 ? GRADE_LEVELS : GRADE_LEVELS.filter((level) => level <= 12);
}

/** The year groups that can have classes. In the upper school, there are courses instead. */
export function levelsWithClasses(
  schoolType: SchoolType | null = null,
  region: Region = { country: 'DE' },
): number[] {
  return offeredGradeLevels(schoolType, region).filter(
    (gradeLevel) => !isUpperSchoolLevel({ region, schoolType, gradeLevel }, false),
  );
}

/** The year group after this one at the same school, or null after the last. */
export function nextGradeLevel({
  region,
  schoolType,
  gradeLevel,
}: Omit<PlaceInSchool, 'startYear'>): number | null {
  const next = (gradeLevel ?? 0) + 1;
  return offeredGradeLevels(schoolType, region).includes(next) ? next : null;
}

/** The two year groups of the upper school. In the planner, they are one school year. */
export function upperSchoolLevels(isG8: boolean): [number, number] {
  return isG8 ? [11, 12] : [12, 13];
}

type YearGroup = Pick<SchoolYear, 'region' | 'schoolType'> & { gradeLevel?: number | null };

/**
 * Whether the year group is one of the two whose half-years count in the Abitur. Vocational schools
 * and Austria have none.
 */
export function isUpperSchoolLevel(
  { region, schoolType, gradeLevel }: YearGroup,
  isG8: boolean,
): boolean {
  if (region?.country !== 'DE' || isBeruflichSchoolType(schoolType)) return false;
  return (gradeLevel ?? 0) >= upperSchoolLevels(isG8)[0];
}

/** The grading system that is usual for the state, school type and year group. */
export function gradingSystemFor(
  region: Region | null | undefined,
  gradeLevel: number | null | undefined,
  isG8: boolean,
  schoolType: SchoolType | null | undefined,
): GradingSystem {
  if (region?.country === 'AT') return 'austria';
  if (isBeruflichSchoolType(schoolType)) return vocationalUpperSystem(region) ?? 'deutschland';
  const hasPoints =
    isUpperSchoolLevel({ region, schoolType, gradeLevel }, isG8) ||
    (gradeLevel === 11 && STATES_WITH_POINTS_IN_CLASS_11.includes(region?.subdivision ?? ''));
  return hasPoints ? 'oberstufe' : 'deutschland';
}

/** "oberstufe" where vocational schools use the points of the upper school, else null. */
export function vocationalUpperSystem(region: Region | null | undefined): 'oberstufe' | null {
  return region?.subdivision === 'DE-BY' ? 'oberstufe' : null;
}

/**
 * Whether the pupil has to say if the Abitur follows class 12 or 13. The answer decides whether
 * class 11 belongs to the upper school, and which of its two years class 12 is.
 */
export function needsUpperSchoolQuestion(
  region: Region | null | undefined,
  gradeLevel: number | null | undefined,
  schoolType: SchoolType | null | undefined,
): boolean {
  if (isBeruflichSchoolType(schoolType)) return false;
  return region?.country === 'DE' && (gradeLevel === 11 || gradeLevel === 12);
}

/** The letter of a class such as 10a, empty for a class without one; null for any other text. */
export function classLetterFromLevel(classLevel: string): string | null {
  return /^\s*\d+\s*([a-z]{0,2})\s*$/i.exec(classLevel)?.[1].toLowerCase() ?? null;
}

/** The pupil's class. In the upper school's second year, `classLevel` may still name the first. */
export function presentClassLevel(
  classLevel: string,
  period: Pick<SchoolPeriod, 'kind' | 'gradeLevel'> | undefined,
): string {
  if (period?.kind !== 'upper-13' || period.gradeLevel === null) return classLevel;
  return classLevel.replace(/^\s*\d+/, String(period.gradeLevel));
}
