import type { GradingSystem, Region, SchoolType, SchoolYear } from '../model/records.ts';
import { isBeruflichSchoolType } from '../model/schoolConstants.ts';

// What the wizards of the first and of every next school year conclude from the pupil's answers.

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

const BERUFSOBERSCHULE_STATES = [
  'DE-BW',
  'DE-BY',
  'DE-BE',
  'DE-HB',
  'DE-HH',
  'DE-NI',
  'DE-NW',
  'DE-RP',
  'DE-SH',
];

export type NextYearChoice = 'promote' | 'repeat' | 'upper' | 'extra';

export interface NextYearClass {
  schoolType: SchoolType | null;
  gradeLevel: number | null;
  oberstufe: boolean;
}

/** Where the pupil will be after the current year. */
export function nextYearClassInfo(
  choice: NextYearChoice,
  currentYear: SchoolYear | null | undefined,
): NextYearClass {
  const schoolType = currentYear?.schoolType ?? null;
  const current = currentYear?.gradeLevel ?? null;
  switch (choice) {
    case 'extra':
      return { schoolType: null, gradeLevel: null, oberstufe: false };
    case 'upper':
      return { schoolType: 'G', gradeLevel: 12, oberstufe: true };
    case 'repeat':
      return { schoolType, gradeLevel: current, oberstufe: currentYear?.oberstufe ?? false };
    case 'promote': {
      const gradeLevel = current === null || current >= 13 ? null : current + 1;
      const oberstufe = schoolType === 'G' && gradeLevel !== null && gradeLevel >= 12;
      return { schoolType, gradeLevel, oberstufe };
    }
  }
}

export function gradingSystemFor(
  region: Region | null | undefined,
  gradeLevel: number | null | undefined,
  startsInGrade11: boolean,
  schoolType: SchoolType | null | undefined,
): GradingSystem {
  if (region?.country === 'AT') return 'austria';
  if (isBeruflichSchoolType(schoolType)) return vocationalUpperSystem(region) ?? 'deutschland';
  const firstUpperLevel = startsInGrade11 ? 11 : 12;
  const isUpperLevel = region?.country === 'DE' && (gradeLevel ?? 0) >= firstUpperLevel;
  return isUpperLevel ? 'oberstufe' : 'deutschland';
}

/** The points of the upper school where vocational schools use them too. */
export function vocationalUpperSystem(region: Region | null | undefined): 'oberstufe' | null {
  return region?.subdivision === 'DE-BY' ? 'oberstufe' : null;
}

/** Whether the grade level leaves open if the pupil is in the upper school already. */
export function needsUpperSchoolQuestion(
  region: Region | null | undefined,
  gradeLevel: number | null | undefined,
  schoolType: SchoolType | null | undefined,
): boolean {
  if (isBeruflichSchoolType(schoolType)) return false;
  return region?.country === 'DE' && (gradeLevel === 11 || gradeLevel === 12);
}

export function regionOffersBerufsoberschule(region: Region | null | undefined): boolean {
  if (region?.country !== 'DE') return false;
  return !region.subdivision || BERUFSOBERSCHULE_STATES.includes(region.subdivision);
}

/** The letter of a class such as 10a, empty for a class without one; null for any other text. */
export function classLetterFromLevel(classLevel: string): string | null {
  return /^\s*\d+\s*([a-z]{0,2})\s*$/i.exec(classLevel)?.[1].toLowerCase() ?? null;
}
