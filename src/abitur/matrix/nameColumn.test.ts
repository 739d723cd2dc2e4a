import { expect, test } from 'vitest';
import { matrixNameLayout, matrixNameSnapTarget } from './nameColumn.ts';

test('the name column makes room for the half-years, but keeps its minimum width', () => {
  expect(matrixNameLayout(360, 4)).toEqual({ nameWidth: 280, pull: 160 });
  expect(matrixNameLayout(200, 4)).toEqual({ nameWidth: 120, pull: 68 });
});

test.each([
  [160, 153, 160],
  [160, 152, 0],
  [0, 7, 0],
  [0, 8, 160],
  [160, 170, null],
])('swiping from %i to %i snaps to %s (0: names open, 160: closed)', (from, offset, target) => {
  expect(matrixNameSnapTarget(offset, 160, from)).toBe(target);
});
