import type { SchoolPeriod, SchoolType, SchoolYear } from '#/data/model/records.ts';
import { gradeLevelsForSchoolType, isGymnasiumQPhase } from '#/data/model/schoolConstants.ts';
import type { AppSettings } from '#/data/model/settings.ts';
import { classLetterFromLevel } from '#/data/years/schoolSetup.ts';

/** What the form for joining a class offers, and what it starts with. */
export interface ClassChoice {
  schoolType: SchoolType | null | undefined;
  levels: number[];
  suggestedLevel: number | null;
  /** Null while the pupil's letter is unknown: "9" may be short for 9b. */
  suggestedLetter: string | null;
}

export function classChoice(
  period: SchoolPeriod,
  year: SchoolYear,
  settings: AppSettings | null,
): ClassChoice {
  const schoolType = year.schoolType ?? settings?.schoolType;
  const state = (year.region ?? settings?.region)?.subdivision;
  const classLevel = settings?.classLevel ?? '';
  const level = period.gradeLevel ?? year.gradeLevel ?? Number.parseInt(classLevel, 10);
  return {
    schoolType,
    levels: gradeLevelsForSchoolType(schoolType, state).filter(
      (one) => !isGymnasiumQPhase(schoolType, one),
    ),
    suggestedLevel: level >= 1 && level <= 13 ? level : null,
    suggestedLetter: classLetterFromLevel(classLevel) || null,
  };
}
