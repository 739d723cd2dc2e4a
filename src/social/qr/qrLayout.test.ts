import { expect, test, vi } from 'vitest';
import { type QrLayout, qrBadgePx, qrLayout } from './qrLayout.ts';

test('a short text gets a code of 29 by 29 modules, whose dots leave out the corner marks and the centre', () => {
  const layout = qrLayout('ABC234') as QrLayout;
  const dotsIn = (low: number, high: number) =>
    layout.dots.filter((dot) => dot.every((index) => low <= index && index <= high));
  expect([layout.count, layout.centreCount]).toEqual([29, 10]);
  expect([dotsIn(0, 6), dotsIn(10, 19)]).toEqual([[], []]);
  expect(dotsIn(9, 20)).not.toEqual([]);
});

test('the badge and its ring fit into the empty centre of the code', () => {
  const layout = qrLayout('ABC234') as QrLayout;
  expect(qrBadgePx(layout, 176)).toEqual({ diameter: 42, ring: 4 });
});

test('a text that is too long has no code', () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  expect(qrLayout('x'.repeat(5000))).toBeNull();
});
