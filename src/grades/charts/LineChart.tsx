import './charts.css';
import { type ReactNode, useId } from 'react';
import { classNames } from '#/shell/kit/classNames.ts';
import { type ChartReading, ChartReadingBox } from './ChartReadingBox.tsx';
import { type AxisLabel, areaBelow, linePath, PLOT_SIZE, type PlotPoint } from './plot.ts';
import { useChartReading } from './useChartReading.ts';

export interface ChartLine {
  id: string;
  points: PlotPoint[];
  /** A colour of its own, such as a subject's; defaults to the theme's. */
  tone?: string;
  /** In pixels. */
  width: number;
  /** As in `stroke-dasharray`. */
  dash?: string;
  /** From 0 to 1, which is the default. */
  opacity?: number;
  isSmooth?: boolean;
  /** Fills the plot below the line. */
  hasArea?: boolean;
}

interface LineChartProps {
  /** What the chart shows, for screen readers. */
  label: string;
  /** How the lines rise and fall, in words, for screen readers. */
  summary: string;
  /** The last one is drawn on top. */
  lines: ChartLine[];
  xLabels: AxisLabel[];
  yTicks: AxisLabel[];
  /** The room for the ticks' labels, in pixels. */
  tickWidth?: number;
  /** Dashed vertical lines, in percent from the left. */
  dividers?: number[];
  /** The points whose values can be shown, in percent from the left, sorted. */
  stops: number[];
  /** Returns the values at a stop, given its index. */
  readingAt: (stop: number) => ChartReading;
  /** `PlotMark`s, drawn over the lines. */
  children?: ReactNode;
}

/** Draws lines over time. Mouse, taps and arrow keys choose the point whose values are shown. */
export function LineChart(props: LineChartProps) {
  const { label, summary, stops, tickWidth = 38 } = props;
  const { stop, isReading, plotProps } = useChartReading(stops);
  const reading = stops.length > 0 ? props.readingAt(stop) : null;

  return (
    <div className="line-chart" style={{ '--tick-width': `${tickWidth}px` }}>
      <p className="vh">{summary}</p>
      <div className="line-chart-ticks" aria-hidden="true">
        {props.yTicks.map(({ at, text }) => (
          <span key={text} style={{ top: `${at}%` }}>
            {text}
          </span>
        ))}
      </div>
      <div
        className="line-chart-plot"
        role="slider"
        tabIndex={0}
        aria-label={label}
        aria-valuemin={0}
        aria-valuemax={Math.max(0, stops.length - 1)}
        aria-valuenow={stop}
        aria-valuetext={reading ? readingText(reading) : undefined}
        {...plotProps}
      >
        <PlotLines {...props} />
        {props.children}
        {isReading && reading && <ChartReadingBox reading={reading} at={stops[stop]} />}
      </div>
      <div className="line-chart-labels" aria-hidden="true">
        {props.xLabels.map(({ at, text }) => (
          <span key={`${text}${at}`} style={{ left: `${at}%` }}>
            {text}
          </span>
        ))}
      </div>
    </div>
  );
}

interface PlotMarkProps {
  at: PlotPoint;
  tone?: string;
  className?: string;
  /** Without children, the mark is a dot. */
  children?: ReactNode;
}

/** A mark that is centred on a point of the plot. */
export function PlotMark({ at, tone, className, children }: PlotMarkProps) {
  return (
    <span
      className={classNames('plot-mark', tone && 'tone', className)}
      style={{ '--tone': tone, left: `${at.x}%`, top: `${at.y}%` }}
    >
      {children ?? <i className="plot-dot" />}
    </span>
  );
}

function PlotLines({ lines, yTicks, dividers = [] }: LineChartProps) {
  const gradientId = useId();
  return (
    <svg
      viewBox={`0 0 ${PLOT_SIZE} ${PLOT_SIZE}`}
      preserveAspectRatio="none"
      aria-hidden="true"
      focusable="false"
    >
      <linearGradient id={gradientId} x1="0" y1="0" x2="0" y2="1">
        <stop offset="0" stopColor="var(--accent-mark)" stopOpacity="0.18" />
        <stop offset="1" stopColor="var(--accent-mark)" stopOpacity="0" />
      </linearGradient>
      <path
        className="stroke-line"
        d={yTicks.map(({ at }) => `M0 ${at * 10}H${PLOT_SIZE}`).join('')}
      />
      <path
        className="stroke-control opacity-60"
        strokeDasharray="3 5"
        d={dividers.map((x) => `M${x * 10} 0V${PLOT_SIZE}`).join('')}
      />
      {lines.map((line) => (
        <PlotLine key={line.id} line={line} areaFill={`url(#${gradientId})`} />
      ))}
    </svg>
  );
}

function PlotLine({ line, areaFill }: { line: ChartLine; areaFill: string }) {
  const { points, tone, width, dash, opacity, isSmooth, hasArea } = line;
  const path = linePath(points, isSmooth);
  return (
    <g className={tone && 'tone'} style={{ '--tone': tone }}>
      {hasArea && points.length > 1 && <path d={areaBelow(path, points)} fill={areaFill} />}
      <path
        className="chart-line"
        strokeDasharray={dash}
        d={path}
        strokeWidth={width}
        opacity={opacity}
      />
    </g>
  );
}

function readingText({ title, values }: ChartReading): string {
  return `${title}: ${values.map(({ name, text }) => `${name} ${text}`).join(', ')}`;
}
