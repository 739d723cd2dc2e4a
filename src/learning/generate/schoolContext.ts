import { subdivisionsForCountry } from '#/data/calendar/holidays.ts';
import type { Country, Region, SchoolType, SchoolYear } from '#/data/model/records.ts';
import { gradeLevelLabel, SCHOOL_TYPES } from '#/data/model/schoolConstants.ts';
import type { AppSettings } from '#/data/model/settings.ts';

/** What the model is told about the pupil's school, so that the cards fit. */
export interface SchoolContext {
  gradeLevel?: number;
  gradeLabel?: string;
  schoolType?: SchoolType;
  schoolTypeLabel?: string;
  state?: string;
  country?: Country;
  schoolYear?: string;
  isOberstufe: boolean;
}

type SchoolSettings = Partial<Pick<AppSettings, 'classLevel' | 'schoolType' | 'region'>>;

/** Undefined while neither level, school type nor state is known. */
export function schoolContextOf(
  year: SchoolYear | undefined,
  settings: SchoolSettings,
): SchoolContext | undefined {
  const schoolType = year?.schoolType ?? settings.schoolType;
  const schoolTypeLabel = schoolType && SCHOOL_TYPES[schoolType];
  const region = year?.region ?? settings.region;
  const state = stateName(region);
  const gradeLabel = yearLabel(year, region) ?? classLevelLabel(settings.classLevel, schoolType);
  if (!gradeLabel && !schoolTypeLabel && !state) return undefined;

  return {
    gradeLevel: year?.gradeLevel,
    gradeLabel,
    schoolType,
    schoolTypeLabel,
    state,
    country: region?.country,
    schoolYear: year?.name,
    isOberstufe: year?.oberstufe === true,
  };
}

function stateName(region: Region | undefined): string | undefined {
  if (!region?.country || !region.subdivision) return undefined;
  const states = subdivisionsForCountry(region.country);
  return states.find(({ code }) => code === region.subdivision)?.name ?? region.subdivision;
}

function yearLabel(year: SchoolYear | undefined, region?: Region): string | undefined {
  if (year?.oberstufe) return 'Oberstufe / Q-Phase (12./13. Klasse)';
  if (year?.gradeLevel === undefined) return undefined;
  return gradeLevelLabel(year.gradeLevel, year.schoolType, region);
}

function classLevelLabel(classLevel?: string, schoolType?: SchoolType): string | undefined {
  if (!classLevel) return undefined;
  const level = Number.parseInt(classLevel, 10);
  return Number.isNaN(level) ? `${classLevel}. Klasse` : gradeLevelLabel(level, schoolType);
}
