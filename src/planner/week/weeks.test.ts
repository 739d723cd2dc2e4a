/*
 * Pins down the edge cases of the week texts and the time scale, mostly where a week crosses a
 * month or year or where lesson times are unusual.
 */
import { expect, test } from 'vitest';
import { buildHoliday } from '#/testing/buildRecords.ts';
import { holidayEndText, isoWeekNumber, schoolWeekText, weekTimeRange } from './weeks.ts';

// 1 January 2021 is a Friday, and the Thursday before it still lies in 2020, hence week 53. 31
// December 2024 belongs to the Thursday of 2 January 2025, hence week 1. The last case is late on
// a Sunday.
test.each([
  [new Date(2021, 0, 1), 53],
  [new Date(2024, 11, 31), 1],
  [new Date(2026, 4, 10, 23), 19],
])('isoWeekNumber of %s', (date, week) => {
  expect(isoWeekNumber(date)).toBe(week);
});

test.each([
  [new Date(2026, 4, 4), '4.–8. Mai'],
  [new Date(2026, 3, 27), '27. Apr–1. Mai'],
])('schoolWeekText of %s', (monday, text) => {
  expect(schoolWeekText(monday.getTime())).toBe(text);
});

// Start and end are minutes after midnight: 480 + 225 = 705, and 13:00 plus 15 minutes is 795.
test.each<[rule: string, lessons: string[], start: number, end: number]>([
  ['an empty week', [], 480, 780],
  ['a range of 90 minutes is stretched to 225', ['08:00-09:30'], 480, 705],
  ['an earlier lesson may end last', ['08:00-14:00', '09:00-09:45'], 480, 840],
  ['a lesson ending before it starts lasts 15 minutes', ['08:00-08:45', '13:00-12:00'], 480, 795],
])('weekTimeRange: %s', (_rule, times, start, end) => {
  const lessons = times.map((text) => ({ start: text.slice(0, 5), end: text.slice(6) }));
  expect(weekTimeRange(lessons)).toEqual({ start, end });
});

test('the holiday banner names the first school day or, if that is far away, the last day of the holiday', () => {
  const autumn = buildHoliday('Herbstferien', '2026-11-02', '2026-11-06');
  // Follows the autumn holiday without a gap and lasts until the end of the year, which brings
  // `holidayEndText` to its fallback.
  const closure = buildHoliday('Umbau', '2026-11-07', '2026-12-31');
  expect(holidayEndText(autumn, [autumn])).toBe("Weiter geht's am Mo., 9. November");
  expect(holidayEndText(autumn, [autumn, closure])).toBe('Ferien bis Fr., 6. November');
});
