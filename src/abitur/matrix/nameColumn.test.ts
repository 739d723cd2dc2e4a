import { expect, test } from 'vitest';
import { matrixNameLayout, matrixNameSnapTarget } from './nameColumn.ts';

test('the name column leaves room for two half-years of 40 px', () => {
  expect(matrixNameLayout(360, 4).nameWidth).toBe(280);
});

test('the name column slides away by the width of the half-years, but at least 52 px of it stay visible', () => {
  expect(matrixNameLayout(360, 4).pull).toBe(4 * 40);
  expect(matrixNameLayout(200, 4)).toEqual({ nameWidth: 120, pull: 120 - 52 });
});

test.each([
  [160, 153, 160],
  [160, 152, 0],
  [0, 7, 0],
  [0, 8, 160],
])('swiping from %i to %i snaps to %i (0: full names, 160: short)', (from, offset, target) => {
  expect(matrixNameSnapTarget(offset, 160, from)).toBe(target);
});

test('scrolling on to later columns, beyond the short names, does not snap', () => {
  expect(matrixNameSnapTarget(170, 160, 160)).toBeNull();
});
