import type { Grade, Subject } from '#/data/records.ts';
import type { GradingConfig } from '#/data/settings.ts';
import { hasResult } from '../gradeTally.ts';
import { type AverageAt, runningAverages } from '../trends.ts';
import { type SubjectGradeRow, subjectGradeRows } from './subjectRows.ts';

/** The results of a half-year, or of all of the school year, and what follows from them. */
export interface GradedSpan {
  /** Sorted by date. */
  results: Grade[];
  /** The overall average after each result; the last one is that of today. */
  averages: AverageAt[];
  /** In the order of the subjects. */
  rows: SubjectGradeRow[];
}

/** The grades are sorted by date. */
export function gradedSpan(
  grades: Grade[],
  subjects: Subject[],
  config: GradingConfig,
  trendThreshold: number,
): GradedSpan {
  const results = grades.filter(hasResult);
  return {
    results,
    averages: runningAverages(results, subjects, config),
    rows: subjectGradeRows(subjects, results, config, trendThreshold),
  };
}

export function averageToday({ averages }: GradedSpan): number | null {
  return averages.at(-1)?.value ?? null;
}
