import type { SchoolYear } from '#/data/model/records.ts';
import type { GradingConfig } from '#/data/model/settings.ts';

/** How averages are computed from grades. */
export interface GradingRules extends GradingConfig {
  /** In the upper school, a subject's points are the mean of its half-years, each rounded. */
  countsHalfYears?: boolean;
}

/** The rules from the settings, as they apply to the school year. */
export function gradingRules(
  config: GradingConfig,
  schoolYear: Pick<SchoolYear, 'oberstufe'> | null | undefined,
): GradingRules {
  return schoolYear?.oberstufe ? { ...config, countsHalfYears: true } : config;
}
