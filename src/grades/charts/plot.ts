import { area, curveLinear, curveMonotoneX, line } from 'd3-shape';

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

/** The paths are drawn in tenths of a percent: whole numbers make short paths. */
export const PLOT_SIZE = 1000;

const toX = ({ x }: PlotPoint) => Math.round(x * 10);
const toY = ({ y }: PlotPoint) => Math.round(y * 10);
const curveOf = (isSmooth: boolean) => (isSmooth ? curveMonotoneX : curveLinear);

export function linePath(points: PlotPoint[], isSmooth = false): string {
  return line<PlotPoint>(toX, toY).curve(curveOf(isSmooth))(points) ?? '';
}

/** From the line down to the bottom edge. */
export function areaPath(points: PlotPoint[], isSmooth = false): string {
  return area<PlotPoint>(toX, PLOT_SIZE, toY).curve(curveOf(isSmooth))(points) ?? '';
}
