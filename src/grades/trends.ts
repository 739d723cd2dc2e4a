import type { Grade, Subject } from '#/data/records.ts';
import type { GradingConfig } from '#/data/settings.ts';
import { meanOfResults, overallAverageOfGrades } from './averages.ts';
import { gradeScale } from './gradeScales.ts';
import { addToTally, hasResult, tallyAverage, tallyGrades } from './gradeTally.ts';

/** "up" always means that the grades get better. */
export type GradeTrend = 'up' | 'down' | 'flat';

/** Compares the newer half of the results with the older one. */
export function gradeTrend(
  grades: Grade[],
  subjectOf: (grade: Grade) => Subject | null | undefined,
  config?: GradingConfig,
  threshold = 0.2,
): GradeTrend {
  const results = resultsByDate(grades);
  if (results.length < 2) return 'flat';

  const middle = Math.floor(results.length / 2);
  const older = overallAverageOfGrades(results.slice(0, middle), subjectOf, config);
  const newer = overallAverageOfGrades(results.slice(middle), subjectOf, config);
  if (older === null || newer === null) return 'flat';

  const { goodIsLow } = gradeScale(subjectOf(results[0])?.system);
  const gain = goodIsLow ? older - newer : newer - older;
  if (gain > threshold) return 'up';
  return gain < -threshold ? 'down' : 'flat';
}

/** An average as it was after the results of a day. */
export interface AverageAt {
  date: number;
  value: number;
}

/**
 * The overall average after each result, oldest first. With `negate` the curve rises when
 * low grades get better.
 */
export function runningAverageSeries(
  grades: Grade[],
  subjects: Subject[],
  config?: GradingConfig,
  negate = false,
  lastCount = Number.POSITIVE_INFINITY,
): number[] {
  const series = runningAverages(resultsByDate(grades), subjects, config);
  return series
    .slice(Math.max(0, series.length - lastCount))
    .map(({ value }) => (negate ? -value : value));
}

/** The overall average after each of the results, which come in the order of their dates. */
export function runningAverages(
  results: Grade[],
  subjects: Subject[],
  config?: GradingConfig,
): AverageAt[] {
  const tallies = subjects.map(() => tallyGrades([]));
  const averages: (number | null)[] = subjects.map(() => null);
  const places = new Map(subjects.map((subject, place) => [subject.id, place]));
  const series: AverageAt[] = [];

  for (const grade of results) {
    const place = places.get(grade.subjectId);
    if (place !== undefined) {
      addToTally(tallies[place], grade, config);
      averages[place] = tallyAverage(tallies[place], subjects[place]);
    }
    const value = meanOfResults(averages);
    if (value !== null) series.push({ date: grade.date, value });
  }
  return series;
}

/** Without announced tests, oldest first. */
export function resultsByDate(grades: Grade[]): Grade[] {
  return grades.filter(hasResult).sort((a, b) => a.date - b.date);
}
