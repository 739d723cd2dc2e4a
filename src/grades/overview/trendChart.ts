import type { Grade, GradingSystem, SchoolYear, Subject } from '#/data/model/records.ts';
import type { GradingConfig } from '#/data/model/settings.ts';
import { gradeScale } from '#/data/subjects/gradeScales.ts';
import type { AxisLabel, PlotPoint } from '#/shell/charts/plot.ts';
import { fittingValueAxis } from '#/shell/charts/valueAxis.ts';
import { type AverageAt, runningAverages } from '../rules/trends.ts';
import type { GradedSpan } from './gradedSpan.ts';
import { AXIS_END, monthAxis, schoolYearAxis, type TimeAxis, upperSchoolAxis } from './timeAxis.ts';

/** The half-year shown, or the whole school year. */
export type ChartSpan = 'term' | 'all';

/** One line of the trend chart. */
export interface GradeSeries {
  /** "overall", or the id of a subject. */
  id: string;
  name: string;
  /** The theme's colour without it. */
  color?: string;
  system: GradingSystem;
  /** The average after each result; never empty. */
  history: AverageAt[];
  points: PlotPoint[];
}

export interface TrendChartInput {
  span: ChartSpan;
  schoolYear: SchoolYear | undefined;
  graded: GradedSpan;
  selectedSubject: Subject | undefined;
  config: GradingConfig;
  /** Of the school year. */
  system: GradingSystem;
  /** The average that the Abitur target asks for, or null without one. */
  neededAveragePoints: number | null;
}

/** Places are in percent of the plot. */
export interface TrendChartModel {
  ticks: AxisLabel[];
  termDividers: number[];
  xLabels: AxisLabel[];
  chartOverall: GradeSeries;
  chartSelectedSubject: GradeSeries | null;
  yTarget: number | null;
  /** From where the pupil stands to the target at the end of the upper school. */
  trajectoryLine: PlotPoint[] | null;
}

/** Null while there is nothing to draw. */
export function trendChartModel(input: TrendChartInput): TrendChartModel | null {
  const { graded, selectedSubject, config, system, neededAveragePoints } = input;
  const overall = graded.averages;
  if (overall.length === 0) return null;

  const ofSubject = selectedSubject ? subjectAverages(graded.results, selectedSubject, config) : [];
  const values = [...overall, ...ofSubject].map(({ value }) => value);
  if (neededAveragePoints !== null) values.push(neededAveragePoints);
  const { ticks, yOf } = fittingValueAxis(gradeScale(system), values);
  const { xOf, labels, dividers } = timeAxis(input);

  function series(
    line: Pick<GradeSeries, 'id' | 'name' | 'color' | 'system'>,
    history: AverageAt[],
  ) {
    const points = history.map(({ date, value }) => ({ x: xOf(date), y: yOf(value) }));
    return { ...line, history, points };
  }
  const chartOverall = series({ id: 'overall', name: 'Gesamtschnitt', system }, overall);
  const yTarget = neededAveragePoints === null ? null : yOf(neededAveragePoints);
  return {
    ticks,
    termDividers: dividers,
    xLabels: labels,
    chartOverall,
    chartSelectedSubject:
      selectedSubject && ofSubject.length > 0 ? series(selectedSubject, ofSubject) : null,
    yTarget,
    trajectoryLine:
      yTarget !== null && showsUpperSchool(input)
        ? [chartOverall.points[overall.length - 1], { x: AXIS_END, y: yTarget }]
        : null,
  };
}

function subjectAverages(results: Grade[], subject: Subject, config: GradingConfig): AverageAt[] {
  const own = results.filter(({ subjectId }) => subjectId === subject.id);
  return runningAverages(own, [subject], config);
}

function showsUpperSchool({ span, schoolYear }: TrendChartInput): boolean {
  return span === 'all' && schoolYear?.oberstufe === true;
}

function timeAxis(input: TrendChartInput): TimeAxis {
  const { span, schoolYear } = input;
  const { results } = input.graded;
  const first = results[0].date;
  if (showsUpperSchool(input)) {
    return upperSchoolAxis(schoolYear?.startDate ?? first, schoolYear?.oberstufeJahrgaenge);
  }
  if (span === 'all' && schoolYear) return schoolYearAxis(schoolYear);
  return monthAxis(first, results[results.length - 1].date);
}
