import type { Grade, Subject } from '#/data/model/records.ts';
import type { GradingConfig } from '#/data/model/settings.ts';
import { formatDecimal } from '#/data/subjects/gradeDisplay.ts';
import type { GradeScale } from '#/data/subjects/gradeScales.ts';
import { overallAverage } from '../rules/averages.ts';

/** Smaller changes would read "0,00". */
const LEAST_CHANGE = 0.005;

export interface AverageChange {
  isBetter: boolean;
  /** Such as "↑ 0,45". */
  text: string;
}

/** Compares the newer half of the results, which are sorted by date, with the older one. */
export function recentChange(
  results: Grade[],
  subjects: Subject[],
  config: GradingConfig,
  scale: GradeScale,
): AverageChange | null {
  if (results.length < 4) return null;
  const middle = Math.floor(results.length / 2);
  const older = overallAverage(results.slice(0, middle), subjects, config);
  const newer = overallAverage(results.slice(middle), subjects, config);
  return older === null || newer === null ? null : describeChange(newer - older, scale);
}

/** Null for a change that nobody would see. */
export function describeChange(change: number, { goodIsLow }: GradeScale): AverageChange | null {
  if (Math.abs(change) < LEAST_CHANGE) return null;
  const isBetter = goodIsLow ? change < 0 : change > 0;
  return { isBetter, text: `${isBetter ? '↑' : '↓'} ${formatDecimal(Math.abs(change), 2)}` };
}
