import { DEFAULT_SETTINGS } from '#/data/model/settings.ts';
import { type GradingSettings, gradingSettings } from '#/grades/rules/gradingRules.ts';

/** The default settings of a pupil in Bavaria. */
export const BAVARIAN_GRADING: GradingSettings = gradingSettings(
  { ...DEFAULT_SETTINGS, region: { country: 'DE', subdivision: 'DE-BY' } },
  null,
);
