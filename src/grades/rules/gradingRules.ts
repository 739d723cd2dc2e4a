import type { KindNames } from '#/data/model/kindLabel.ts';
import type { Region } from '#/data/model/records.ts';
import { rowOfPlace } from '#/data/model/rowOfPlace.ts';
import { isBeruflichSchoolType } from '#/data/model/schoolConstants.ts';
import { type SchoolClass, schoolWords } from '#/data/model/schoolWords.ts';
import { type AppSettings, DEFAULT_SETTINGS, type GradingConfig } from '#/data/model/settings.ts';
import type { AppData } from '#/data/store/core/types.ts';

const VOCATIONAL_PASS_POINTS = 4;

/** Where fewer points than usual are enough in class 11. The keys are those of `rowOfPlace`. */
const PASS_POINTS_IN_CLASS_11: Record<string, number | undefined> = { 'DE-BE': 4 };

/**
 * Where subjects have a result for each half-year outside the upper school, too. The keys are those
 * of `rowOfPlace`.
 */
const COUNTS_HALF_YEARS: Record<string, true | undefined> = { 'DE-BY F': true, 'DE-BY B': true };

/** How averages are computed from grades, and which are enough. */
export interface GradingRules extends GradingConfig {
  isUpperSchool?: boolean;
  /** A subject's points are the mean of its half-years, each rounded. */
  countsHalfYears?: boolean;
  /** Set where a result is failed with fewer points than these, not with fewer than usual. */
  passPoints?: number;
}

/** How grades are counted, and what their kinds are called. */
export interface GradingSettings extends GradingRules, KindNames {}

type PlaceSettings = Pick<AppSettings, 'gradingConfig' | 'region'>;

interface GradedYear extends SchoolClass {
  region?: Region | null;
}

/** The rules from the settings, as they apply to the school year. */
export function gradingRules(
  { gradingConfig, region }: PlaceSettings,
  schoolYear: GradedYear | null | undefined,
): GradingRules {
  const { oberstufe, schoolType } = schoolYear ?? {};
  if (oberstufe) return { ...gradingConfig, isUpperSchool: true, countsHalfYears: true };
  const place = schoolYear?.region ?? region;
  if (!isBeruflichSchoolType(schoolType)) {
    return { ...gradingConfig, passPoints: rowOfPlace(PASS_POINTS_IN_CLASS_11, place) };
  }
  return {
    ...gradingConfig,
    passPoints: VOCATIONAL_PASS_POINTS,
    countsHalfYears: rowOfPlace(COUNTS_HALF_YEARS, place, schoolType),
  };
}

export function gradingSettings(
  stored: PlaceSettings | null,
  schoolYear: GradedYear | null | undefined,
): GradingSettings {
  const settings = stored ?? DEFAULT_SETTINGS;
  return {
    ...gradingRules(settings, schoolYear),
    words: schoolWords(settings.region, schoolYear),
  };
}

/** The settings for the school year that the device shows. */
export function shownGradingSettings({
  settings,
  schoolYears,
  activeSchoolYearId,
}: Pick<AppData, 'settings' | 'schoolYears' | 'activeSchoolYearId'>): GradingSettings {
  return gradingSettings(
    settings,
    schoolYears.find(({ id }) => id === activeSchoolYearId),
  );
}
