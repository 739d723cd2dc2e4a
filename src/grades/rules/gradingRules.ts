import type { KindNames } from '#/data/model/kindLabel.ts';
import { isBeruflichSchoolType } from '#/data/model/schoolConstants.ts';
import { type SchoolClass, schoolWords } from '#/data/model/schoolWords.ts';
import { type AppSettings, DEFAULT_SETTINGS, type GradingConfig } from '#/data/model/settings.ts';
import type { AppData } from '#/data/store/core/types.ts';

const VOCATIONAL_PASS_POINTS = 4;

/** How averages are computed from grades, and which are enough. */
export interface GradingRules extends GradingConfig {
  /** In the upper school, a subject's points are the mean of its half-years, each rounded. */
  countsHalfYears?: boolean;
  /** Set where a result is failed with fewer points than these, not with fewer than usual. */
  passPoints?: number;
}

/** How grades are counted, and what their kinds are called. */
export interface GradingSettings extends GradingRules, KindNames {}

/** The rules from the settings, as they apply to the school year. */
export function gradingRules(
  config: GradingConfig,
  schoolYear: Pick<SchoolClass, 'oberstufe' | 'schoolType'> | null | undefined,
): GradingRules {
  if (schoolYear?.oberstufe) return { ...config, countsHalfYears: true };
  return isBeruflichSchoolType(schoolYear?.schoolType)
    ? { ...config, passPoints: VOCATIONAL_PASS_POINTS }
    : config;
}

export function gradingSettings(
  settings: Pick<AppSettings, 'gradingConfig' | 'region'> | null,
  schoolYear: SchoolClass | null | undefined,
): GradingSettings {
  const { gradingConfig, region } = settings ?? DEFAULT_SETTINGS;
  return { ...gradingRules(gradingConfig, schoolYear), words: schoolWords(region, schoolYear) };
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
