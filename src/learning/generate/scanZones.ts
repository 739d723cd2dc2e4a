export const SCAN_KEEP_COLOR = '#10b981';
export const SCAN_DROP_COLOR = '#f43f5e';

const CROP_MARGIN = 0.01;
const MIN_STEP = 0.004;
const MIN_EXTENT = 0.03;

/** Fractions of the upright photo's width and height, from its top left. */
export type ZonePoint = [x: number, y: number];

/** What the pupil circled on a photo: to be read, or to be painted out. */
export interface ScanZone {
  kind: 'keep' | 'drop';
  points: ZonePoint[];
}

interface ZoneBounds {
  x: number;
  y: number;
  w: number;
  h: number;
}

/** The part of the photo that contains all keep zones; null without any. */
export function keepZonesBounds(zones: ScanZone[]): ZoneBounds | null {
  const points = keepPolygons(zones).flat();
  if (points.length === 0) return null;
  const { left, top, right, bottom } = extentOf(points);
  const [x, y] = [Math.max(0, left - CROP_MARGIN), Math.max(0, top - CROP_MARGIN)];
  return {
    x,
    y,
    w: Math.min(1, right + CROP_MARGIN) - x,
    h: Math.min(1, bottom + CROP_MARGIN) - y,
  };
}

/** All clockwise: overlapping polygons of opposite directions would cancel out in one path. */
export function keepPolygons(zones: ScanZone[]): ZonePoint[][] {
  return zones
    .filter(({ kind }) => kind === 'keep')
    .map(({ points }) => (signedArea(points) < 0 ? points.toReversed() : points));
}

/** Adds a point, or returns the same stroke when the finger has hardly moved. */
export function extendStroke(stroke: ZonePoint[], [x, y]: ZonePoint): ZonePoint[] {
  const [lastX, lastY] = stroke[stroke.length - 1];
  return Math.hypot(x - lastX, y - lastY) > MIN_STEP ? [...stroke, [x, y]] : stroke;
}

/** Whether the stroke is wide and high enough for a zone; a tap is not. */
export function isZoneStroke(stroke: ZonePoint[]): boolean {
  const { left, top, right, bottom } = extentOf(stroke);
  return stroke.length >= 3 && right - left > MIN_EXTENT && bottom - top > MIN_EXTENT;
}

function extentOf(points: ZonePoint[]) {
  const xs = points.map(([x]) => x);
  const ys = points.map(([, y]) => y);
  return {
    left: Math.min(...xs),
    top: Math.min(...ys),
    right: Math.max(...xs),
    bottom: Math.max(...ys),
  };
}

function signedArea(points: ZonePoint[]): number {
  return points.reduce((area, [x, y], index) => {
    const [nextX, nextY] = points[(index + 1) % points.length];
    return area + (x * nextY - nextX * y) / 2;
  }, 0);
}
