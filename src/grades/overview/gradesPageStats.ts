import type { Grade, GradingSystem, Subject } from '#/data/records.ts';
import type { GradingConfig } from '#/data/settings.ts';
import { meanOfResults, overallAverage } from '../averages.ts';
import { MONTH_LABELS_SHORT } from '../chartStyle.ts';
import { gradeColor, isWorseOnScale } from '../gradeDisplay.ts';
import { type GradeScale, gradeScale } from '../gradeScales.ts';
import type { SubjectGradeRow } from './subjectRows.ts';

export interface DistributionBar {
  label: string;
  count: number;
  color: string;
}

export interface MonthBar {
  /** "Mai" */
  month: string;
  /** Its first letter. */
  label: string;
  count: number;
  /** The month of today. */
  current: boolean;
}

export interface GradesPageStats {
  bars: DistributionBar[];
  monthBars: MonthBar[];
  topSubject: { subject: Subject; average: number } | null;
  /** `pct` is its share of all grades, 0 to 100. */
  mostFrequentGrade: { value: number; count: number; pct: number } | null;
  /** Subjects that endanger the promotion. */
  criticalSubjects: Subject[];
  /** The newest five. */
  recentGrades: Grade[];
  recentAverage: number | null;
  /** The newest grades against the average of the year. */
  recentTrend: 'better' | 'worse' | 'stable';
}

export interface GradesPageStatsInput {
  /** In the order of the subjects. */
  rows: SubjectGradeRow[];
  /** Of the half-year shown, sorted by date. */
  termResults: Grade[];
  yearResults: Grade[];
  config: GradingConfig;
  system: GradingSystem;
  /** Averages below it endanger the promotion where points count. */
  passPoints: number;
  /** Local midnight. */
  today: number;
}

/** The same where grades count; 4.04 still reads "4,0". */
const WORST_SAFE_AVERAGE = 4.04;

const POINT_BUCKETS = [
  [0, 3],
  [4, 6],
  [7, 9],
  [10, 12],
  [13, 15],
];

const RECENT_COUNT = 5;
/** Smaller differences to the year's average are none. */
const STABLE_MARGIN = 0.05;

export function gradesPageStats(input: GradesPageStatsInput): GradesPageStats {
  const { rows, termResults, passPoints } = input;
  const recentGrades = termResults.slice(-RECENT_COUNT);
  const recentAverage = meanOfResults(recentGrades.map(({ value }) => value));
  return {
    bars: distributionBars(input),
    monthBars: monthBars(termResults, input.today),
    topSubject: topSubject(rows, gradeScale(input.system)),
    mostFrequentGrade: mostFrequentGrade(termResults),
    criticalSubjects: rows
      .filter((row) => isCritical(row, passPoints))
      .map(({ subject }) => subject),
    recentGrades,
    recentAverage,
    recentTrend: recentTrend(recentAverage, input),
  };
}

/** How often each grade was given; points are grouped. */
function distributionBars({ rows, termResults, system }: GradesPageStatsInput): DistributionBar[] {
  const { valueOptions, formatValue } = gradeScale(system);
  const counted = new Set<string>();
  for (const { subject } of rows) if (subject.system === system) counted.add(subject.id);
  const values = termResults
    .filter(({ subjectId }) => counted.has(subjectId))
    .map(({ value }) => value);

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

/** The last twelve months. */
function monthBars(results: Grade[], today: number): MonthBar[] {
  const now = new Date(today);
  const monthStart = (monthsAgo: number) =>
    new Date(now.getFullYear(), now.getMonth() - monthsAgo, 1);
  return Array.from({ length: 12 }, (_, index) => {
    const start = monthStart(11 - index);
    const end = monthStart(10 - index).getTime();
    const month = MONTH_LABELS_SHORT[start.getMonth()];
    const count = results.filter(({ date }) => date >= start.getTime() && date < end).length;
    return { month, label: month[0], count, current: index === 11 };
  });
}

function topSubject(rows: SubjectGradeRow[], scale: GradeScale): GradesPageStats['topSubject'] {
  let best: GradesPageStats['topSubject'] = null;
  for (const { subject, avg } of rows) {
    const isBest = avg !== null && (!best || isWorseOnScale(best.average, avg, scale));
    if (isBest) best = { subject, average: avg };
  }
  return best;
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

function isCritical({ avg, meta }: SubjectGradeRow, passPoints: number): boolean {
  if (avg === null) return false;
  return meta.goodIsLow ? avg > WORST_SAFE_AVERAGE : avg < passPoints;
}

function recentTrend(
  recent: number | null,
  { yearResults, rows, config, system }: GradesPageStatsInput,
): GradesPageStats['recentTrend'] {
  const subjects = rows.map(({ subject }) => subject);
  const ofYear = overallAverage(yearResults, subjects, config);
  if (recent === null || ofYear === null) return 'stable';

  const gain = gradeScale(system).goodIsLow ? ofYear - recent : recent - ofYear;
  if (Math.abs(gain) < STABLE_MARGIN) return 'stable';
  return gain > 0 ? 'better' : 'worse';
}
