import { expect, test } from 'vitest';
import type { SchoolYear } from '#/data/model/records.ts';
import { isCurrentSchoolYear } from './holidayMode.ts';

test.each<[oberstufe: boolean, calendarYear: number, isCurrent: boolean]>([
  [false, 2025, true],
  [false, 2026, false],
  [true, 2024, false],
  [true, 2026, true],
  [true, 2027, false],
])('a year begun in 2025 (oberstufe: %s) runs in autumn %i: %s', (oberstufe, year, isCurrent) => {
  const schoolYear = { startDate: new Date(2025, 8, 1).getTime(), oberstufe } as SchoolYear;
  // Asked in the summer holidays, about the autumn that follows.
  expect(isCurrentSchoolYear(schoolYear, new Date(year, 7, 10))).toBe(isCurrent);
});
