import type { Grade, SchoolYear } from '#/data/model/records.ts';
import { gradeScale } from '#/data/subjects/gradeScales.ts';
import type { AverageAt } from '../rules/trends.ts';
import { type AverageChange, describeChange } from './averageChange.ts';
import type { GradeSeries } from './trendChart.ts';

/** A time with which the average of today is compared. */
export interface ChartPeriod {
  /** Such as "seit Halbjahr". */
  label: string;
  start: number;
}

export interface PeriodChange extends ChartPeriod {
  /** Null when nothing has changed. */
  change: AverageChange | null;
}

/** Results are sorted by date; the newest one decides which half-year and month it is. */
export function chartPeriods(
  schoolYear: Pick<SchoolYear, 'startDate' | 'oberstufe'> | undefined,
  yearResults: Grade[],
  termResults: Grade[],
): ChartPeriod[] {
  const newest = yearResults.at(-1);
  if (!newest) return [];

  const yearStart = schoolYear?.startDate ?? yearResults[0].date;
  const month = new Date(newest.date);
  return [
    { label: 'seit Schuljahr', start: yearStart },
    { label: 'seit Halbjahr', start: halfYearStart() },
    {
      label: 'seit Monatsanfang',
      start: new Date(month.getFullYear(), month.getMonth(), 1).getTime(),
    },
  ];

  function halfYearStart(): number {
    if (schoolYear?.oberstufe && termResults.length > 0) return termResults[0].date;
    const secondHalf = firstOfFebruaryAfter(yearStart);
    return newest && newest.date >= secondHalf ? secondHalf : yearStart;
  }
}

/** How far the line has come since each period began, or since its first value. */
export function periodChanges(
  series: Pick<GradeSeries, 'history' | 'system'>,
  periods: ChartPeriod[],
): PeriodChange[] {
  const { history, system } = series;
  const last = history[history.length - 1].value;
  return periods.map((period) => ({
    ...period,
    change: describeChange(last - valueAt(history, period.start), gradeScale(system)),
  }));
}

function valueAt(history: AverageAt[], date: number): number {
  return (history.findLast((entry) => entry.date <= date) ?? history[0]).value;
}

function firstOfFebruaryAfter(yearStart: number): number {
  const start = new Date(yearStart);
  const isSecondHalfOfYear = start.getMonth() >= 7;
  return new Date(start.getFullYear() + (isSecondHalfOfYear ? 1 : 0), 1, 1).getTime();
}
