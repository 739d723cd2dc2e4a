import {
  drawSegment,
  drawStroke,
  type InkPoint,
  type InkStroke,
  inkPressure,
  setInk,
} from './ink.ts';

/** A paper narrower than this counts as hidden, so its canvas keeps the previous size. */
export const MIN_PAPER_WIDTH = 4;

/**
 * The strokes of one sheet and the canvas that shows them. React does not render while the pen
 * moves.
 */
export class InkPad {
  /** The last stroke may still be in progress. */
  strokes: InkStroke[] = [];
  /** What was on the sheet when it was last cleared. */
  private cleared: InkStroke[] = [];
  private context: CanvasRenderingContext2D | null = null;
  private active: { pointerId: number; stroke: InkStroke } | null = null;
  private hasSeenPen = false;
  private readonly onInkChange: (hasInk: boolean) => void;

  constructor(onInkChange: (hasInk: boolean) => void) {
    this.onInkChange = onInkChange;
  }

  /** The `ref` of the canvas, which also connects the pointer events. */
  attach = (canvas: HTMLCanvasElement): (() => void) => {
    this.context = canvas.getContext('2d');
    const listening = new AbortController();
    const { signal } = listening;
    const fit = () => this.fit(canvas);
    const observer = new ResizeObserver(fit);
    observer.observe(canvas);
    // The pixel ratio can change without a change of the canvas's size.
    window.addEventListener('resize', fit, { signal });
    canvas.addEventListener('pointerdown', (event) => this.start(event, canvas), { signal });
    window.addEventListener('pointermove', (event) => this.extend(event, canvas), { signal });
    window.addEventListener('pointerup', (event) => this.end(event), { signal });
    window.addEventListener('pointercancel', (event) => this.end(event), { signal });
    return () => {
      listening.abort();
      observer.disconnect();
    };
  };

  /** Takes back the last stroke or, on an empty sheet, its clearing. */
  undo(): void {
    const isEmpty = this.strokes.length === 0;
    this.keep(isEmpty ? this.cleared : this.strokes.slice(0, -1));
    if (isEmpty) this.cleared = [];
  }

  clear(): void {
    if (this.strokes.length > 0) this.cleared = this.strokes;
    this.keep([]);
  }

  private start(event: PointerEvent, canvas: HTMLCanvasElement): void {
    const isPen = event.pointerType === 'pen';
    if (event.button !== 0 || (!isPen && (this.hasSeenPen || this.active))) return;
    // A touch that is still down at the pen's first contact is the palm, so its stroke is removed.
    if (this.active && !this.hasSeenPen) this.undo();
    this.hasSeenPen ||= isPen;

    event.preventDefault();
    getSelection()?.removeAllRanges();
    canvas.setPointerCapture(event.pointerId);
    const stroke = { points: [inkPoint(event, canvas.getBoundingClientRect())] };
    this.active = { pointerId: event.pointerId, stroke };
    this.strokes.push(stroke);
    this.onInkChange(true);
  }

  private extend(event: PointerEvent, canvas: HTMLCanvasElement): void {
    if (this.active?.pointerId !== event.pointerId) return;
    event.preventDefault();
    const { points } = this.active.stroke;
    const corner = canvas.getBoundingClientRect();
    // A pen reports several positions a frame; without them quick curves get corners.
    const moves = event.getCoalescedEvents?.() ?? [];
    for (const move of moves.length > 0 ? moves : [event]) {
      const from = points[points.length - 1];
      const to = inkPoint(move, corner);
      if (to.x === from.x && to.y === from.y) continue;
      points.push(to);
      if (this.context) drawSegment(this.context, from, to);
    }
  }

  private end(event: PointerEvent): void {
    if (this.active?.pointerId !== event.pointerId) return;
    const { stroke } = this.active;
    this.active = null;
    if (this.context && stroke.points.length === 1) drawStroke(this.context, stroke);
  }

  private keep(strokes: InkStroke[]): void {
    this.strokes = strokes;
    this.active = null;
    this.redraw();
    this.onInkChange(strokes.length > 0);
  }

  private fit(canvas: HTMLCanvasElement): void {
    if (canvas.clientWidth < MIN_PAPER_WIDTH) return;
    const ratio = window.devicePixelRatio || 1;
    canvas.width = Math.round(canvas.clientWidth * ratio);
    canvas.height = Math.round(canvas.clientHeight * ratio);
    this.context?.scale(ratio, ratio);
    this.redraw();
  }

  private redraw(): void {
    const { context } = this;
    if (!context) return;
    context.clearRect(0, 0, context.canvas.clientWidth, context.canvas.clientHeight);
    setInk(context, getComputedStyle(context.canvas).color);
    for (const stroke of this.strokes) drawStroke(context, stroke);
  }
}

function inkPoint(event: PointerEvent, corner: DOMRect): InkPoint {
  return { x: event.clientX - corner.x, y: event.clientY - corner.y, p: inkPressure(event) };
}
