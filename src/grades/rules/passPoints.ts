import { OBERSTUFE_PASS_POINTS } from '#/data/subjects/gradeScales.ts';
import type { GradingRules } from './gradingRules.ts';

/** A result with fewer points is failed. */
export function passPointsOf(rules: GradingRules | undefined): number {
  return rules?.passPoints ?? OBERSTUFE_PASS_POINTS;
}
