import { expect, test } from 'vitest';
import { monthNumber } from '#/data/base/dates.ts';
import { buildHoliday } from '#/testing/buildRecords.ts';
import { findExamWave, monthHolidayText, monthWeekOffsets } from './months.ts';

const month = (year: number, index: number) => monthNumber(new Date(year, index).getTime());

test('the months around March begin in the right weeks, although the clocks change', () => {
  expect(monthWeekOffsets(month(2026, 2), 2)).toEqual([-8, -4, 0, 5, 9]);
});

test('a month announces only its own holidays, from the 1st if they began before it', () => {
  const holidays = [buildHoliday('Weihnachtsferien', '2026-12-24', '2027-01-08')];
  expect(monthHolidayText(month(2027, 0), holidays)).toBe('Weihnachtsferien · ab Fr 1. Jan');
  expect(monthHolidayText(month(2026, 10), holidays)).toBeNull();
});

test.each<[rule: string, days: number[], wave: string | null]>([
  ['three tests in five days', [7, 3, 5], '3.–7.'],
  ['three tests in six days', [3, 5, 8], null],
  ['the days with the most tests are chosen', [1, 2, 3, 12, 12, 13, 15], '12.–15.'],
  ['a day of 25 hours is one day', [22, 23, 26], '22.–26.'],
])('findExamWave: %s', (_rule, days, wave) => {
  expect(findExamWave(days.map((day) => ({ date: new Date(2026, 9, day).getTime() })))).toBe(wave);
});
