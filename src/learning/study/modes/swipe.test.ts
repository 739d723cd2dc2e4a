import { expect, test } from 'vitest';
import { swipeOutcome } from './swipe.ts';

test.each<[drag: string, points: [x: number, timeMs: number][], outcome: string | null]>([
  ['far and slow', [[111, 900]], 'correct'],
  [
    'short and slow',
    [
      [95, 850],
      [100, 900],
    ],
    null,
  ],
  ['a short flick', [[-60, 85]], 'wrong'],
  [
    'a flick that stopped before its release',
    [
      [-60, 85],
      [-60, 400],
    ],
    null,
  ],
])('swipeOutcome: %s', (_drag, points, outcome) => {
  expect(swipeOutcome([[0, 0], ...points].map(([x, timeMs]) => ({ x, timeMs })))).toBe(outcome);
});
