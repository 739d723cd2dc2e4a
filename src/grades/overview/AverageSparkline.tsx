import '../charts/charts.css';
import { useId } from 'react';
import { areaBelow, linePath, PLOT_SIZE } from '../charts/plot.ts';
import { sparklinePoints } from './sparkline.ts';

/** The course of the overall average in small; higher values are better ones. */
export function AverageSparkline({ values }: { values: number[] }) {
  const gradientId = useId();
  if (values.length < 2) return null;

  const points = sparklinePoints(values);
  const last = points[points.length - 1];
  const path = linePath(points);
  return (
    <div className="average-sparkline" aria-hidden="true">
      <svg
        viewBox={`0 0 ${PLOT_SIZE} ${PLOT_SIZE}`}
        preserveAspectRatio="none"
        focusable="false"
        aria-hidden="true"
      >
        <linearGradient id={gradientId} x1="0" y1="0" x2="0" y2="1">
          <stop offset="0" stopColor="var(--accent-mark)" stopOpacity="0.22" />
          <stop offset="1" stopColor="var(--accent-mark)" stopOpacity="0" />
        </linearGradient>
        <path d={areaBelow(path, points)} fill={`url(#${gradientId})`} />
        <path className="chart-line" d={path} strokeWidth="2.4" />
      </svg>
      <i style={{ top: `${last.y}%` }} />
    </div>
  );
}
