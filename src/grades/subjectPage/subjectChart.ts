import { withoutFloatError } from '#/data/base/rounding.ts';
import type { Grade } from '#/data/model/records.ts';
import type { AxisLabel, PlotPoint } from '#/shell/charts/plot.ts';
import type { ValueAxis } from '#/shell/charts/valueAxis.ts';
import { gradeWeightMultiplier } from '../rules/gradeTally.ts';

/** A grade in the chart, with the mean of all grades up to it. */
export interface ChartGrade {
  grade: Grade;
  mean: number;
  /** Percent from the left: the grades stand at equal distances. */
  x: number;
}

/** So that the first and the last dot lie inside the plot. */
const MARGIN = 3;
const MAX_LABELS = 6;

/** The results come in the order of their dates. */
export function chartGrades(results: Grade[]): ChartGrade[] {
  const distance = (100 - 2 * MARGIN) / Math.max(1, results.length - 1);
  let sum = 0;
  let weight = 0;
  return results.map((grade, index) => {
    const multiplier = gradeWeightMultiplier(grade);
    sum += grade.value * multiplier;
    weight += multiplier;
    return {
      grade,
      mean: Math.round(withoutFloatError((sum / weight) * 100)) / 100,
      x: results.length === 1 ? 50 : MARGIN + index * distance,
    };
  });
}

export function valueLine(shown: ChartGrade[], { yOf }: ValueAxis): PlotPoint[] {
  return shown.map(({ x, grade }) => ({ x, y: yOf(grade.value) }));
}

export function meanLine(shown: ChartGrade[], { yOf }: ValueAxis): PlotPoint[] {
  return shown.map(({ x, mean }) => ({ x, y: yOf(mean) }));
}

/** The days below the chart, as many as fit side by side. */
export function dayLabels(shown: ChartGrade[], dayText: (date: number) => string): AxisLabel[] {
  const step = Math.ceil(shown.length / MAX_LABELS);
  return shown
    .filter((_, index) => index % step === 0)
    .map(({ x, grade }) => ({ at: x, text: dayText(grade.date) }));
}
