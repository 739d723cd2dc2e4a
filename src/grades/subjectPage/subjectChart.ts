import type { Grade } from '#/data/model/records.ts';
import type { AxisLabel, PlotPoint } from '../charts/plot.ts';
import type { ValueAxis } from '../charts/valueAxis.ts';

/** A grade in the chart, with the average after this grade. */
export interface ChartGrade {
  grade: Grade;
  /** Null for a grade that the average leaves out, such as one of another half-year. */
  average: number | null;
  /** Percent from the left. The distances between grades are equal, whatever their dates. */
  x: number;
}

/** Percent left free at both ends, so that the first and the last dot are inside the plot. */
const MARGIN = 3;
const MAX_LABELS = 6;

/** `results` must be sorted by date; `counted` are the results that the average includes. */
export function chartGrades(
  results: Grade[],
  counted: Grade[],
  averageOf: (results: Grade[]) => number | null,
): ChartGrade[] {
  const distance = (100 - 2 * MARGIN) / Math.max(1, results.length - 1);
  return results.map((grade, index) => {
    const place = counted.indexOf(grade);
    return {
      grade,
      average: place < 0 ? null : averageOf(counted.slice(0, place + 1)),
      x: results.length === 1 ? 50 : MARGIN + index * distance,
    };
  });
}

export function valueLine(shown: ChartGrade[], { yOf }: ValueAxis): PlotPoint[] {
  return shown.map(({ x, grade }) => ({ x, y: yOf(grade.value) }));
}

export function averageLine(shown: ChartGrade[], { yOf }: ValueAxis): PlotPoint[] {
  return shown.flatMap(({ x, average }) => (average === null ? [] : { x, y: yOf(average) }));
}

/** The days below the chart: of every grade or, if they would not fit, of every second, third … */
export function dayLabels(shown: ChartGrade[], dayText: (date: number) => string): AxisLabel[] {
  const step = Math.ceil(shown.length / MAX_LABELS);
  return shown
    .filter((_, index) => index % step === 0)
    .map(({ x, grade }) => ({ at: x, text: dayText(grade.date) }));
}
