import { clamp } from '#/data/base/clamp.ts';

const DOT_RADIUS = 1.8;
const EXPORT = { margin: 28, maxScale: 3, maxEdge: 1400 };

/** In CSS pixels from the corner of the canvas. */
export interface InkPoint {
  x: number;
  y: number;
  /** Pressure, 0.15 to 1. */
  p: number;
}

export interface InkStroke {
  points: InkPoint[];
}

/** Some devices cannot measure the pressure and report 0, which the usual pressure replaces. */
export function inkPressure({ pressure, pointerType }: PointerEvent): number {
  const usual = pointerType === 'pen' ? 0.42 : 0.55;
  return clamp(pressure || usual, 0.15, 1);
}

export function setInk(context: CanvasRenderingContext2D, color: string): void {
  Object.assign(context, {
    strokeStyle: color,
    fillStyle: color,
    lineCap: 'round',
    lineJoin: 'round',
  });
}

export function drawSegment(context: CanvasRenderingContext2D, from: InkPoint, to: InkPoint): void {
  context.lineWidth = 1.4 + (from.p + to.p) * 1.8;
  context.beginPath();
  context.moveTo(from.x, from.y);
  context.lineTo(to.x, to.y);
  context.stroke();
}

export function drawStroke(context: CanvasRenderingContext2D, { points }: InkStroke): void {
  if (points.length === 1) {
    context.beginPath();
    context.arc(points[0].x, points[0].y, DOT_RADIUS, 0, 2 * Math.PI);
    context.fill();
  }
  for (let index = 1; index < points.length; index += 1) {
    drawSegment(context, points[index - 1], points[index]);
  }
}

/**
 * A PNG of the writing alone, black on white. Null without strokes, or if no image can be created.
 */
export async function renderStrokesToPng(strokes: InkStroke[]): Promise<File | null> {
  const points = strokes.flatMap((stroke) => stroke.points);
  const canvas = document.createElement('canvas');
  const context = canvas.getContext('2d');
  if (points.length === 0 || !context) return null;

  const across = paddedExtent(points.map(({ x }) => x));
  const down = paddedExtent(points.map(({ y }) => y));
  const scale = Math.min(EXPORT.maxScale, EXPORT.maxEdge / Math.max(across.size, down.size));
  canvas.width = Math.round(across.size * scale);
  canvas.height = Math.round(down.size * scale);
  context.fillStyle = '#ffffff';
  context.fillRect(0, 0, canvas.width, canvas.height);
  context.scale(scale, scale);
  context.translate(-across.start, -down.start);
  setInk(context, '#111111');
  for (const stroke of strokes) drawStroke(context, stroke);

  const image = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, 'image/png'));
  return image && new File([image], 'kritzel.png', { type: 'image/png' });
}

function paddedExtent(values: number[]): { start: number; size: number } {
  // Not `Math.min(...values)`: a full sheet has more points than a call accepts arguments.
  const min = values.reduce((a, b) => Math.min(a, b));
  const max = values.reduce((a, b) => Math.max(a, b));
  return { start: min - EXPORT.margin, size: max - min + 2 * EXPORT.margin };
}
