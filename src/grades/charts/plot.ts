import { curveMonotoneX, line } from 'd3-shape';

/** A place in a plot, in percent from its left and its top edge. */
export interface PlotPoint {
  x: number;
  y: number;
}

export interface AxisLabel {
  /** Percent along the axis. */
  at: number;
  text: string;
}

/** Paths are drawn in tenths of a percent, because whole numbers keep their text short. */
export const PLOT_SIZE = 1000;

const toX = ({ x }: PlotPoint) => Math.round(x * 10);
const toY = ({ y }: PlotPoint) => Math.round(y * 10);
// The coordinates are whole numbers already, and rounding them again is slow.
const straightLine = line<PlotPoint>(toX, toY).digits(null);
const smoothLine = line<PlotPoint>(toX, toY).curve(curveMonotoneX);

export function linePath(points: PlotPoint[], isSmooth = false): string {
  return (isSmooth ? smoothLine : straightLine)(points) ?? '';
}

/** The area between a line, given as its path, and the bottom edge. */
export function areaBelow(path: string, points: PlotPoint[]): string {
  return `${path}V${PLOT_SIZE}H${toX(points[0])}Z`;
}
