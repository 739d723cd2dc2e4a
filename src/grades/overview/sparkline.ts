import type { PlotPoint } from '../charts/plot.ts';

/** The values side by side, the highest at the top. */
export function sparklinePoints(values: number[]): PlotPoint[] {
  const lowest = Math.min(...values);
  const range = Math.max(...values) - lowest || 1;
  return values.map((value, index) => ({
    x: (index / (values.length - 1)) * 100,
    y: 12 + (1 - (value - lowest) / range) * 76,
  }));
}
