import { clamp } from '#/data/base/clamp.ts';
import { DAY_MS, monthNumber } from '#/data/base/dates.ts';
import type { SchoolYear } from '#/data/model/records.ts';
import { type UpperYears, upperSchoolTerms } from '#/data/model/schoolConstants.ts';
import { MONTH_LABELS_SHORT } from '../charts/chartStyle.ts';
import type { AxisLabel } from '../charts/plot.ts';

export interface TimeAxis {
  /** Percent from the left. */
  xOf: (date: number) => number;
  labels: AxisLabel[];
  /** Where half-years meet. */
  dividers: number[];
}

/** Percent from the left. */
const AXIS_START = 4;
export const AXIS_END = 96;

/** From September to the middle of July. */
const SCHOOL_YEAR_DAYS = 315;
const LEAST_DAYS = 30;
const MOST_MONTH_LABELS = 7;

/** Both years of the upper school, with its four half-years. */
export function upperSchoolAxis(start: number, years?: UpperYears): TimeAxis {
  const year = new Date(start).getFullYear();
  const end = new Date(year + 2, 6, 15).getTime();
  const xOf = xScale(start, Math.max(end, start + 1));
  const dividers = [
    new Date(year + 1, 0, 31),
    new Date(year + 1, 6, 31),
    new Date(year + 2, 0, 31),
  ].map((date) => xOf(date.getTime()));

  const edges = [AXIS_START, ...dividers, AXIS_END];
  const labels = upperSchoolTerms(years).map(({ label }, index) => ({
    at: (edges[index] + edges[index + 1]) / 2,
    text: label,
  }));
  return { xOf, dividers, labels: [...labels, { at: AXIS_END, text: 'Abitur' }] };
}

export function schoolYearAxis({ startDate }: Pick<SchoolYear, 'startDate'>): TimeAxis {
  return monthAxis(startDate, startDate + SCHOOL_YEAR_DAYS * DAY_MS);
}

export function monthAxis(start: number, end: number): TimeAxis {
  const axisEnd = Math.max(end, start + LEAST_DAYS * DAY_MS);
  const xOf = xScale(start, axisEnd);

  const labels: AxisLabel[] = [];
  const first = new Date(start);
  const middle = new Date(first.getFullYear(), first.getMonth(), 15);
  while (monthNumber(middle) <= monthNumber(axisEnd)) {
    labels.push({ at: xOf(middle.getTime()), text: MONTH_LABELS_SHORT[middle.getMonth()] });
    middle.setMonth(middle.getMonth() + 1);
  }
  return { xOf, dividers: [], labels: thinOut(labels) };
}

function xScale(start: number, end: number): (date: number) => number {
  return (date) =>
    AXIS_START + clamp((date - start) / (end - start), 0, 1) * (AXIS_END - AXIS_START);
}

function thinOut(labels: AxisLabel[]): AxisLabel[] {
  if (labels.length <= MOST_MONTH_LABELS) return labels;
  const step = Math.ceil(labels.length / MOST_MONTH_LABELS);
  return labels.filter((_, index) => index % step === 0 || index === labels.length - 1);
}
