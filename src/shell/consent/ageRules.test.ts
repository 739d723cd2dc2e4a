import { expect, test } from 'vitest';
import { ageFromBirthDate, birthDateError, latestBirthDate, meetsMinimumAge } from './ageRules.ts';

test.each<[rule: string, birthDate: string, today: Date, age: number | null]>([
  ['the day before the birthday', '2012-03-15', new Date(2026, 2, 14), 13],
  ['the birthday itself, early in the morning', ' 2012-03-15 ', new Date(2026, 2, 15, 0, 1), 14],
  ['born on 29 February, on that day of a leap year', '2012-02-29', new Date(2028, 1, 29), 16],
  ['born on 29 February, on 28 February of another year', '2012-02-29', new Date(2026, 1, 28), 13],
  ['a day that does not exist', '2012-02-30', new Date(2026, 0, 1), null],
  ['a date written as day, month and year', '15-03-2012', new Date(2026, 0, 1), null],
  ['a year that is still being typed', '0201-03-15', new Date(2026, 0, 1), null],
  ['a birth more than 120 years ago', '1905-01-01', new Date(2026, 0, 1), null],
  ['a birth date in the future', '2026-01-02', new Date(2026, 0, 1), null],
])('age: %s', (_rule, birthDate, today, age) => {
  expect(ageFromBirthDate(birthDate, today)).toBe(age);
});

test('the latest birth date is the same day five years ago, or 1 March in place of 29 February', () => {
  expect(latestBirthDate(new Date(2026, 6, 31))).toBe('2021-07-31');
  expect(latestBirthDate(new Date(2028, 1, 29))).toBe('2023-03-01');
});

test('a pupil is at least five years old', () => {
  expect(meetsMinimumAge('2021-07-31', new Date(2026, 6, 31))).toBe(true);
  expect(meetsMinimumAge('2021-08-01', new Date(2026, 6, 31))).toBe(false);
});

test('a year is doubted only once it is typed', () => {
  const dates = ['', '0002-03-15', '0203-03-15', '2035-03-15', '2012-03-15'];
  expect(dates.map(birthDateError)).toEqual([null, null, null, 'Stimmt das Jahr?', null]);
});
