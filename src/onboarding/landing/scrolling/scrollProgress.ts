import { clamp } from '#/data/base/clamp.ts';

/** The position of a section, relative to the viewport. */
export type SectionBox = Pick<DOMRect, 'top' | 'bottom' | 'height'>;

export const HEADER_PX = 64;

/** The share of the progress, at its start and at its end, during which `.landing-stage` fades. */
const EDGE = 0.08;

/** From 0 when the section's top reaches `pinnedAt` to 1 when its bottom comes into view. */
export function sectionProgress(box: SectionBox, viewportHeight: number, pinnedAt = 0): number {
  const range = box.height - (viewportHeight - pinnedAt);
  return range > 0 ? clamp((pinnedAt - box.top) / range, 0, 1) : 0;
}

export function stepAt(progress: number, steps: number): number {
  return Math.min(steps - 1, Math.floor(progress * steps));
}

/** The scroll distance from the section's top to a little past the step's start. */
export function stepOffset(box: SectionBox, viewportHeight: number, step: number, steps: number) {
  return (step * (box.height - viewportHeight)) / steps + 15;
}

export function isInView({ top, bottom }: SectionBox, viewportHeight: number): boolean {
  const line = 0.4 * viewportHeight;
  return top <= line && bottom >= line;
}

/** Rises smoothly from 0 to 1 while the section scrolls into view, and falls while it leaves. */
export function glowIntensity({ top, bottom }: SectionBox, viewportHeight: number): number {
  const line = 0.85 * viewportHeight;
  const share = clamp((top > 0 ? line - top : bottom) / line, 0, 1);
  return 0.5 - 0.5 * Math.cos(share * Math.PI);
}

/** The style of `.landing-stage`: it grows into place, later shrinks and moves up `leavePx`. */
export function stageStyle(progress: number, leavePx: number) {
  const coming = (1 - Math.min(1, progress / EDGE)) ** 3;
  const going = clamp((progress - (1 - EDGE)) / EDGE, 0, 1) ** 2;
  const shift = 36 * coming - leavePx * going;
  const scale = 1 - 0.06 * coming - 0.04 * going;
  return {
    transform: `translateY(${shift.toFixed(1)}px) scale(${scale.toFixed(3)})`,
    opacity: (1 - 0.15 * (coming + going)).toFixed(2),
  };
}
