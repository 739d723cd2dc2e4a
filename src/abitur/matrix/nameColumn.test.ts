import { expect, test } from 'vitest';
import { matrixNameLayout, matrixNameSnapTarget } from './nameColumn.ts';

test('the name column slides away by the width of the half-years, but at least 52 px of it stay visible', () => {
  expect(matrixNameLayout(360, 4)).toEqual({ nameWidth: 280, pull: 160 });
  expect(matrixNameLayout(200, 4)).toEqual({ nameWidth: 120, pull: 68 });
});

test.each([
  [160, 153, 160],
  [160, 152, 0],
  [0, 7, 0],
  [0, 8, 160],
  [160, 170, null],
])('swiping from %i to %i snaps to %s (0: full names, 160: short)', (from, offset, target) => {
  expect(matrixNameSnapTarget(offset, 160, from)).toBe(target);
});
