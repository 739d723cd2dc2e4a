import type { Grade, Subject } from '#/data/model/records.ts';
import { hasResult } from '#/data/subjects/gradeScales.ts';
import type { GradingRules } from '../rules/gradingRules.ts';
import { type AverageAt, runningAverages } from '../rules/trends.ts';

/** The results of a half-year, or of the whole school year. */
export interface GradedSpan {
  /** Sorted by date. */
  results: Grade[];
  /**
   * The overall average after each day with results; the last entry is today's average. Once there
   * are enough days, the first ones are left out.
   */
  averages: AverageAt[];
}

/** On these days, the average changes so much that a chart would hardly show later changes. */
const UNSTEADY_DAYS = 3;

/**
 * The grades must be sorted by date. Those without a subject are left out: undoing the deletion of a
 * grade restores it even if its subject was deleted too.
 */
export function gradedSpan(grades: Grade[], subjects: Subject[], config: GradingRules): GradedSpan {
  const ids = new Set(subjects.map(({ id }) => id));
  const results = grades.filter((grade) => hasResult(grade) && ids.has(grade.subjectId));
  const averages = runningAverages(results, subjects, config);
  const isSteady = averages.length > 2 * UNSTEADY_DAYS;
  return { results, averages: isSteady ? averages.slice(UNSTEADY_DAYS) : averages };
}

export function averageToday({ averages }: GradedSpan): number | null {
  return averages.at(-1)?.value ?? null;
}
