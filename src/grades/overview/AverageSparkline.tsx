import { useId } from 'react';
import { areaPath, linePath, PLOT_SIZE, type PlotPoint } from '../charts/plot.ts';

/** The course of the overall average in small; higher values are better ones. */
export function AverageSparkline({ values }: { values: number[] }) {
  const gradientId = useId();
  if (values.length < 2) return null;

  const points = sparklinePoints(values);
  const last = points[points.length - 1];
  return (
    <div className="sparkline" aria-hidden="true">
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
        <path d={areaPath(points)} fill={`url(#${gradientId})`} />
        <path className="chart-line" d={linePath(points)} strokeWidth="2.4" />
      </svg>
      <i style={{ top: `${last.y}%` }} />
    </div>
  );
}

function sparklinePoints(values: number[]): PlotPoint[] {
  const lowest = Math.min(...values);
  const range = Math.max(...values) - lowest || 1;
  return values.map((value, index) => ({
    x: (index / (values.length - 1)) * 100,
    y: 12 + (1 - (value - lowest) / range) * 76,
  }));
}
