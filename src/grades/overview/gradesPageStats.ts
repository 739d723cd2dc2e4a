import { monthNumber } from '#/data/base/dates.ts';
import { withoutFloatError } from '#/data/base/rounding.ts';
import type { Grade, GradingSystem, Subject } from '#/data/model/records.ts';
import { gradeColor, wholePoints } from '#/data/subjects/gradeDisplay.ts';
import { type GradeScale, gradeScale, valueOnScale } from '#/data/subjects/gradeScales.ts';
import { MONTH_LABELS_SHORT } from '../charts/chartStyle.ts';
import { meanOfResults } from '../rules/averages.ts';
import type { GradingRules } from '../rules/gradingRules.ts';
import { passPointsOf } from '../rules/passPoints.ts';
import { averageToday, type GradedSpan } from './gradedSpan.ts';
import { type SubjectGradeRow, sortSubjectRows } from './subjectRows.ts';

export interface DistributionBar {
  label: string;
  count: number;
  color: string;
}

export interface MonthBar {
  /** "Mai" */
  month: string;
  /** The first letter of the month. */
  label: string;
  count: number;
  current: boolean;
}

export interface GradesPageStats {
  bars: DistributionBar[];
  monthBars: MonthBar[];
  topSubject: { subject: Subject; average: number } | null;
  /** `pct` is its share of all grades, 0 to 100. */
  mostFrequentGrade: { value: number; count: number; pct: number } | null;
  /**
   * Subjects that endanger the promotion or, where there is none, are failed; null until most subjects
   * have an average.
   */
  criticalSubjects: Subject[] | null;
  /** The five newest grades. */
  recentGrades: Grade[];
  recentAverage: number | null;
  /** The newest grades compared with the average of the year; null while it has no others. */
  recentTrend: 'better' | 'worse' | 'stable' | null;
}

interface GradesPageStatsInput {
  /** The half-year shown; outside the upper school, the same as `year`. */
  term: GradedSpan;
  termRows: SubjectGradeRow[];
  year: GradedSpan;
  system: GradingSystem;
  config: GradingRules;
  /** Whether a bad grade in the subject can endanger the promotion. */
  isDecisive: (subject: Subject) => boolean;
  /** Local midnight. */
  today: number;
}

/** In systems without points, a 5 endangers the promotion, and an average of 4.5 becomes one. */
const NEAR_FIVE = 4.25;

const POINT_BUCKETS = [
  [0, 3],
  [4, 6],
  [7, 9],
  [10, 12],
  [13, 15],
];

const MONTH_COUNT = 12;
const RECENT_COUNT = 5;
/** Smaller differences from the year's average are reported as stable. */
const STABLE_MARGIN = 0.05;

export function gradesPageStats(input: GradesPageStatsInput): GradesPageStats {
  const { termRows: rows, system } = input;
  const results = resultsOnScale(input.term.results, rows, system);
  const recentGrades = results.slice(-RECENT_COUNT);
  const recentAverage = meanOfResults(recentGrades.map(({ value }) => value));
  return {
    bars: distributionBars(results, system),
    monthBars: monthBars(results, input.today),
    topSubject: topSubject(rows),
    mostFrequentGrade: mostFrequentGrade(results),
    criticalSubjects: criticalSubjects(rows, input),
    recentGrades,
    recentAverage,
    recentTrend:
      input.year.results.length > recentGrades.length
        ? recentTrend(recentAverage, averageToday(input.year), gradeScale(system))
        : null,
  };
}

/** The results, converted to the scale of the school year. */
function resultsOnScale(results: Grade[], rows: SubjectGradeRow[], system: GradingSystem): Grade[] {
  const systems = new Map(rows.map(({ subject }) => [subject.id, subject.system]));
  return results.map((grade) => ({
    ...grade,
    value: valueOnScale(system, grade.value, systems.get(grade.subjectId) ?? system),
  }));
}

/** How often each grade was given; points are grouped. */
function distributionBars(results: Grade[], system: GradingSystem): DistributionBar[] {
  const { valueOptions, formatValue } = gradeScale(system);
  const values = results.map(({ value }) => value);
  if (valueOptions.length > 8) {
    return POINT_BUCKETS.map(([from, to]) => ({
      label: `${from}–${to}`,
      count: values.filter((value) => value >= from && value <= to).length,
      color: gradeColor((from + to) / 2, system),
    }));
  }
  return valueOptions.map((option) => ({
    label: formatValue(option),
    count: values.filter((value) => Math.round(value) === option).length,
    color: gradeColor(option, system),
  }));
}

function monthBars(results: Grade[], today: number): MonthBar[] {
  const firstMonth = monthNumber(today) - (MONTH_COUNT - 1);
  const bars = Array.from({ length: MONTH_COUNT }, (_, index) => {
    const month = MONTH_LABELS_SHORT[(firstMonth + index) % 12];
    return { month, label: month[0], count: 0, current: index === MONTH_COUNT - 1 };
  });
  for (const { date } of results) {
    const bar = bars[monthNumber(date) - firstMonth];
    if (bar) bar.count += 1;
  }
  return bars;
}

function topSubject(rows: SubjectGradeRow[]): GradesPageStats['topSubject'] {
  const [best, second] = sortSubjectRows(rows, 'schnitt');
  // A single subject with grades is not the best of any.
  if (!second || best.avg === null || second.avg === null) return null;
  return { subject: best.subject, average: best.avg };
}

function mostFrequentGrade(results: Grade[]): GradesPageStats['mostFrequentGrade'] {
  const counts = new Map<number, number>();
  for (const { value } of results) {
    const rounded = Math.round(value);
    counts.set(rounded, (counts.get(rounded) ?? 0) + 1);
  }
  let most = { value: 0, count: 0 };
  for (const [value, count] of counts) if (count > most.count) most = { value, count };
  if (most.count === 0) return null;
  return { ...most, pct: Math.round((100 * most.count) / results.length) };
}

function criticalSubjects(
  rows: SubjectGradeRow[],
  { config, isDecisive }: GradesPageStatsInput,
): Subject[] | null {
  const gradedCount = rows.filter(({ avg }) => avg !== null).length;
  if (gradedCount <= rows.length / 2) return null;
  const subjects = rows.filter((row) => isCritical(row, config)).map(({ subject }) => subject);
  return subjects.filter(isDecisive);
}

function isCritical({ avg, meta }: SubjectGradeRow, config: GradingRules): boolean {
  if (avg === null) return false;
  return meta.goodIsLow ? avg >= NEAR_FIVE : wholePoints(avg) < passPointsOf(config);
}

function recentTrend(
  recent: number | null,
  ofYear: number | null,
  { goodIsLow }: GradeScale,
): GradesPageStats['recentTrend'] {
  if (recent === null || ofYear === null) return 'stable';

  const gain = withoutFloatError(goodIsLow ? ofYear - recent : recent - ofYear);
  if (Math.abs(gain) < STABLE_MARGIN) return 'stable';
  return gain > 0 ? 'better' : 'worse';
}
