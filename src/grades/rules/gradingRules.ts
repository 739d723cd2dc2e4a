import type { SchoolYear } from '#/data/model/records.ts';
import type { GradingConfig } from '#/data/model/settings.ts';

/** How grades make an average. */
export interface GradingRules extends GradingConfig {
  /** In the upper school: every half-year counts by itself, in whole points. */
  countsHalfYears?: boolean;
}

/** What the settings say, in a year of the given kind. */
export function gradingRules(
  config: GradingConfig,
  schoolYear: Pick<SchoolYear, 'oberstufe'> | null | undefined,
): GradingRules {
  return schoolYear?.oberstufe ? { ...config, countsHalfYears: true } : config;
}
