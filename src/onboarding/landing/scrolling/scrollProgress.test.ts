import { expect, test } from 'vitest';
import {
  glowIntensity,
  HEADER_PX,
  isInView,
  sectionProgress,
  stageStyle,
  stepAt,
  stepOffset,
} from './scrollProgress.ts';

const VIEWPORT = 1000;
const boxAt = (top: number, height = 4200) => ({ top, height, bottom: top + height });

test.each([
  [500, 0],
  [-639, 0],
  [-640, 1],
  [-3200, 4],
  [-9000, 4],
])('with its top at %i px, the showcase shows step %i', (top, step) => {
  expect(stepAt(sectionProgress(boxAt(top), VIEWPORT), 5)).toBe(step);
});

test('scrolling to the offset of a step shows that step', () => {
  const steps = [0, 1, 2, 3, 4];
  const arrivals = steps.map((step) => boxAt(-stepOffset(boxAt(0), VIEWPORT, step, 5)));
  expect(arrivals.map((box) => stepAt(sectionProgress(box, VIEWPORT), 5))).toEqual(steps);
});

test('the gallery starts when its top reaches the header and ends when its bottom comes into view', () => {
  const progressAt = (top: number) => sectionProgress(boxAt(top, 2700), VIEWPORT, HEADER_PX);
  expect([64, -818, -1700].map(progressAt)).toEqual([0, 0.5, 1]);
});

test.each([
  [401, false],
  [400, true],
  [-3800, true],
  [-3801, false],
])('with its top at %i px, a section covers the line at 400 px: %s', (top, expected) => {
  expect(isInView(boxAt(top), VIEWPORT)).toBe(expected);
});

test.each([
  [900, 0],
  [425, 0.5],
  [-100, 1],
  [-3775, 0.5],
  [-4300, 0],
])('with the top of its section at %i px, the glow has the intensity %f', (top, intensity) => {
  expect(glowIntensity(boxAt(top), VIEWPORT)).toBeCloseTo(intensity);
});

test.each([
  [0, 'translateY(36.0px) scale(0.940)', '0.85'],
  [0.5, 'translateY(0.0px) scale(1.000)', '1.00'],
  [1, 'translateY(-32.0px) scale(0.960)', '0.85'],
])('the style of the stage at a progress of %f', (progress, transform, opacity) => {
  expect(stageStyle(progress, 32)).toEqual({ transform, opacity });
});
