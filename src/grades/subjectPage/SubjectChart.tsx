import { formatDate } from '#/data/base/dates.ts';
import type { Grade, Subject } from '#/data/model/records.ts';
import type { GradingConfig } from '#/data/model/settings.ts';
import { formatAverage } from '#/data/subjects/gradeDisplay.ts';
import { gradeScale } from '#/data/subjects/gradeScales.ts';
import { type ChartLine, LineChart, PlotMark } from '#/shell/charts/LineChart.tsx';
import type { PlotPoint } from '#/shell/charts/plot.ts';
import { fullValueAxis, type ValueAxis } from '#/shell/charts/valueAxis.ts';
import { gradeCountText } from '../rules/countTexts.ts';
import { shortDayText } from '../rules/dayTexts.ts';
import { gradeTitle } from '../rules/gradeKinds.ts';
import { type ChartGrade, dayLabels, meanLine, valueLine } from './subjectChart.ts';
import type { TermSelection } from './subjectResults.ts';

/** What the label of the target line needs above it, in percent of the plot. */
const LABEL_ROOM = 13;

export interface SubjectChartProps {
  subject: Subject;
  /** Never empty; in the upper school those of all half-years, whatever is selected. */
  chart: ChartGrade[];
  selected: TermSelection;
  config: GradingConfig;
  digits: number;
}

/** The subject's grades in their order, and the mean along the way. */
export function SubjectChart({ subject, chart, selected, config, digits }: SubjectChartProps) {
  const { system, color, targetAverage: target } = subject;
  const scale = gradeScale(system);
  const axis = fullValueAxis(scale);
  const last = chart[chart.length - 1];
  const average = (mean: number) => formatAverage(mean, system, digits);

  return (
    <div className="subject-chart">
      <LineChart
        label="Verlauf & Schnitt"
        summary={`${gradeCountText(chart.length)}, Schnitt erst ${average(chart[0].mean)}, jetzt ${average(last.mean)}.`}
        lines={chartLines(chart, axis, subject, selected)}
        xLabels={dayLabels(chart, (date) => formatDate(date, { day: '2-digit', month: '2-digit' }))}
        yTicks={axis.ticks}
        tickWidth={system === 'oberstufe' ? 38 : 20}
        stops={chart.map(({ x }) => x)}
        readingAt={(stop) => ({
          title: `${shortDayText(chart[stop].grade.date)} · ${gradeTitle(chart[stop].grade, config)}`,
          values: [
            { name: 'Note', text: scale.formatValue(chart[stop].grade.value), tone: color },
            { name: 'Schnitt', text: average(chart[stop].mean), tone: color },
          ],
        })}
      >
        {chart.map(({ grade, x }) => (
          <SubjectChartDot
            key={grade.id}
            at={{ x, y: axis.yOf(grade.value) }}
            color={color}
            emphasis={dotEmphasis(grade, selected)}
          />
        ))}
        {Boolean(target) && <TargetLabel target={target ?? 0} last={last} axis={axis} />}
      </LineChart>
    </div>
  );
}

interface TargetLabelProps {
  target: number;
  last: ChartGrade;
  axis: ValueAxis;
}

/** Stands above the target line or, where the lines of the grades end there, below it. */
function TargetLabel({ target, last, axis }: TargetLabelProps) {
  const y = axis.yOf(target);
  const isAbove = (value: number) => axis.yOf(value) < y && axis.yOf(value) > y - LABEL_ROOM;
  const isTaken = isAbove(last.mean) || isAbove(last.grade.value);
  return (
    <PlotMark at={{ x: 100, y }} className={isTaken ? 'chart-target below' : 'chart-target'}>
      Ziel
    </PlotMark>
  );
}

type DotEmphasis = 'none' | 'high' | 'low';

/** The dots of the selected half-year stand out among the others. */
function dotEmphasis({ term = 1 }: Grade, selected: TermSelection): DotEmphasis {
  if (selected === 'all') return 'none';
  return term === selected ? 'high' : 'low';
}

interface SubjectChartDotProps {
  at: PlotPoint;
  color: string;
  emphasis: DotEmphasis;
}

function SubjectChartDot({ at, color, emphasis }: SubjectChartDotProps) {
  return <PlotMark at={at} tone={color} className={`subject-dot ${emphasis}`} />;
}

function chartLines(
  chart: ChartGrade[],
  axis: ValueAxis,
  { color: tone, targetAverage: target }: Subject,
  selected: TermSelection,
): ChartLine[] {
  const lines: ChartLine[] = [
    {
      id: 'values',
      points: valueLine(chart, axis),
      tone,
      width: 2,
      opacity: 0.5,
      isSmooth: true,
    },
    {
      id: 'mean',
      points: meanLine(chart, axis),
      tone,
      width: 3,
      isSmooth: true,
      // One half-year stands out by its dots; the mean belongs to all.
      ...(selected !== 'all' && { dash: 'dashed', opacity: 0.45 }),
    },
  ];
  if (!target) return lines;
  const y = axis.yOf(target);
  const points = [
    { x: 0, y },
    { x: 100, y },
  ];
  return [{ id: 'target', points, width: 1.5, dash: 'dashed' }, ...lines];
}
