import { withoutFloatError } from '#/data/base/rounding.ts';
import type { Grade, Subject } from '#/data/model/records.ts';
import type { GradingConfig } from '#/data/model/settings.ts';
import { type GradeScale, gradeScale, hasResult } from '#/data/subjects/gradeScales.ts';
import { overallAverageOfGrades, subjectAverage } from './averages.ts';
import { addToTally, tallyAverage, tallyGrades } from './gradeTally.ts';

/** "up" always means that the grades get better. */
export type GradeTrend = 'up' | 'down' | 'flat';

/** Averages that differ by less say nothing. */
const DEFAULT_THRESHOLD = 0.2;

/** Compares the newer half of the results with the older one. */
export function gradeTrend(
  grades: Grade[],
  subjectOf: (grade: Grade) => Subject | null | undefined,
  config?: GradingConfig,
  threshold = DEFAULT_THRESHOLD,
): GradeTrend {
  const results = resultsByDate(grades);
  if (results.length < 2) return 'flat';

  const middle = Math.floor(results.length / 2);
  return trendBetween(
    overallAverageOfGrades(results.slice(0, middle), subjectOf, config),
    overallAverageOfGrades(results.slice(middle), subjectOf, config),
    gradeScale(subjectOf(results[0])?.system),
    threshold,
  );
}

/** The same for results of a single subject, which are sorted by date. */
export function subjectTrend(
  results: Grade[],
  subject: Subject,
  config: GradingConfig,
  threshold: number,
): GradeTrend {
  const middle = Math.floor(results.length / 2);
  return trendBetween(
    subjectAverage(results.slice(0, middle), subject, config),
    subjectAverage(results.slice(middle), subject, config),
    gradeScale(subject.system),
    threshold,
  );
}

export function trendBetween(
  older: number | null,
  newer: number | null,
  { goodIsLow }: GradeScale,
  threshold = DEFAULT_THRESHOLD,
): GradeTrend {
  if (older === null || newer === null) return 'flat';
  const gain = withoutFloatError(goodIsLow ? older - newer : newer - older);
  if (gain > threshold) return 'up';
  return gain < -threshold ? 'down' : 'flat';
}

/** An average as it was after the results of a day. */
export interface AverageAt {
  date: number;
  value: number;
}

/** The overall average after each of the results, which come in the order of their dates. */
export function runningAverages(
  results: Grade[],
  subjects: Subject[],
  config?: GradingConfig,
): AverageAt[] {
  const tallies = subjects.map(() => tallyGrades([]));
  const places = new Map(subjects.map((subject, place) => [subject.id, place]));
  /** By the place of the subject; 0 adds nothing while it has no result. */
  const averages = new Float64Array(subjects.length);
  let gradedCount = 0;
  const series: AverageAt[] = [];

  for (const grade of results) {
    const place = places.get(grade.subjectId);
    if (place !== undefined) {
      const tally = tallies[place];
      if (tally.written.count + tally.other.count === 0) gradedCount += 1;
      addToTally(tally, grade, config);
      averages[place] = tallyAverage(tally, subjects[place]) ?? 0;
    }
    if (gradedCount === 0) continue;
    let sum = 0;
    for (let index = 0; index < averages.length; index += 1) sum += averages[index];
    series.push({ date: grade.date, value: sum / gradedCount });
  }
  return series;
}

/** Without announced tests, oldest first. */
export function resultsByDate(grades: Grade[]): Grade[] {
  return byDate(grades.filter(hasResult));
}

/** Oldest first. */
export function byDate(grades: Grade[]): Grade[] {
  return grades.toSorted((a, b) => a.date - b.date);
}
