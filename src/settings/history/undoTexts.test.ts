import { expect, test } from 'vitest';
import { formatUndoTime } from './undoTexts.ts';

const NOW = new Date(2026, 2, 6, 12).getTime();

test.each([
  [-5, 'gerade eben'],
  [59, 'gerade eben'],
  [60, 'vor 1 Min.'],
  [90, 'vor 2 Min.'],
  [59.5 * 60, 'vor 60 Min.'],
  [60 * 60, 'vor 1 Std.'],
  [23.5 * 3600, 'vor 24 Std.'],
  [25 * 3600, '05.03.'],
])('a change made %d seconds ago has the time "%s"', (seconds, text) => {
  expect(formatUndoTime(NOW - seconds * 1000, NOW)).toBe(text);
});
