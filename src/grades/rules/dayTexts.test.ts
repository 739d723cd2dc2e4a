import { afterEach, expect, test } from 'vitest';
import { setClock } from '#/data/base/clock.ts';
import {
  daysAheadLabel,
  daysBetweenDates,
  daysSinceText,
  daysUntilText,
  shortDayText,
} from './dayTexts.ts';

afterEach(() => setClock(null));

test('days are counted by the calendar, also when the clocks change', () => {
  expect(daysBetweenDates(new Date(2026, 2, 28, 23), new Date(2026, 2, 30, 1))).toBe(2);
  expect(daysBetweenDates(new Date(2026, 9, 26), new Date(2026, 9, 24))).toBe(-2);
});

test('daysUntilText and daysSinceText treat negative numbers as today', () => {
  expect([-2, 0, 1, 5].map(daysUntilText)).toEqual(['heute', 'heute', 'morgen', 'in 5 Tagen']);
  expect([-2, 0, 1, 5].map(daysSinceText)).toEqual([
    'heute',
    'heute',
    'seit 1 Tag',
    'seit 5 Tagen',
  ]);
});

test('daysAheadLabel also names days in the past', () => {
  setClock(new Date(2026, 10, 20, 18).getTime());
  const labels = [16, 19, 20, 21, 23].map((day) => daysAheadLabel(new Date(2026, 10, day)));
  expect(labels).toEqual(['vor 4 Tagen', 'Gestern', 'Heute', 'Morgen', 'in 3 Tagen']);
});

test('shortDayText leaves out the dots behind short names', () => {
  expect(shortDayText(new Date(2026, 0, 28))).toBe('Mi, 28. Jan');
});
