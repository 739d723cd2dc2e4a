import { expect, test } from 'vitest';
import type { Country, SchoolType, SchoolYear } from '#/data/model/records.ts';
import { isCurrentSchoolYear, mayEndSchool } from './holidayMode.ts';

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

test.each<[subdivision: string, SchoolType | null, gradeLevel: number, mayEnd: boolean]>([
  ['AT-9', 'G', 12, true],
  ['AT-9', 'G', 11, false],
  ['DE-BY', 'R', 10, true],
  ['DE-BY', 'R', 9, false],
  ['DE-BY', 'H', 9, true],
  ['DE-SN', null, 10, true],
  ['DE-SN', null, 9, false],
  ['DE-BY', 'G', 10, false],
  ['DE-BY', 'F', 11, true],
])(
  'in %s, school may end for a pupil at type %s in class %i: %s',
  (subdivision, schoolType, ...rest) => {
    const [gradeLevel, mayEnd] = rest;
    const region = { country: subdivision.slice(0, 2) as Country, subdivision };
    expect(mayEndSchool({ schoolType, gradeLevel, region } as SchoolYear)).toBe(mayEnd);
  },
);
