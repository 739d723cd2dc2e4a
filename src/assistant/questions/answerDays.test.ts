import { expect, test } from 'vitest';
import { january, NOW } from '#/testing/askingPupil.ts';
import { parseDateKey, relativeDayLabel } from './answerDays.ts';

test.each<[text: string, isDay: boolean]>([
  ['2028-02-29', true],
  ['2026-02-29', false],
  ['2026-1-05', false],
  ['NaN-NaN-NaN', false],
])('parseDateKey: %s', (text, isDay) => {
  expect(parseDateKey(text) !== null).toBe(isDay);
});

test('relativeDayLabel names a day by its weekday if it is 2 to 6 days ahead', () => {
  const labels = [12, 13, 15, 16, 20, 21].map((day) => relativeDayLabel(january(day), NOW));
  expect(labels).toEqual(['12. Jan.', 'gestern', 'morgen', 'Fr', 'Di', 'in 7 Tagen']);
});
