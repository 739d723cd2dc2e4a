import type { GradeScale } from '#/data/subjects/gradeScales.ts';
import type { AxisLabel } from './plot.ts';

export interface ValueAxis {
  /** Percent from the top: the better the value, the smaller the percentage. */
  yOf: (value: number) => number;
  ticks: AxisLabel[];
}

interface ValueRange {
  from: number;
  to: number;
  /** The distance between two ticks. */
  step: number;
}

/** Free room above the best value of the axis and below the worst, in percent of the plot. */
const MARGIN = 8;

/** Shows the whole grade scale. */
export function fullValueAxis(scale: GradeScale): ValueAxis {
  const { min, max } = scale;
  return valueAxis(scale, { from: min, to: max, step: max > 6 ? 5 : 1 });
}

/** Shows the part of the grade scale that contains the values. */
export function fittingValueAxis(scale: GradeScale, values: number[]): ValueAxis {
  const { min, max, step: gradeStep } = scale;
  const low = values.length > 0 ? Math.min(...values) : min;
  const high = values.length > 0 ? Math.max(...values) : max;
  const step = tickStep(Math.ceil(high) - Math.floor(low));
  const from = Math.max(min, Math.floor(low / step) * step);
  const to = Math.min(max, Math.ceil(high / step) * step);
  if (from < to) return valueAxis(scale, { from, to, step });
  return valueAxis(scale, {
    from: Math.max(min, from - gradeStep),
    to: Math.min(max, to + gradeStep),
    step,
  });
}

function valueAxis({ goodIsLow, formatValue }: GradeScale, range: ValueRange): ValueAxis {
  const { from, to, step } = range;
  const [top, bottom] = goodIsLow ? [from, to] : [to, from];
  const yOf = (value: number) => MARGIN + ((value - top) / (bottom - top)) * (100 - 2 * MARGIN);

  const ticks: AxisLabel[] = [];
  for (let value = from; value <= to; value += step) {
    ticks.push({ at: yOf(value), text: formatValue(value) });
  }
  return { yOf, ticks };
}

function tickStep(spread: number): number {
  if (spread <= 4) return 1;
  if (spread <= 8) return 2;
  return spread <= 12 ? 3 : 4;
}
