import { expect, test } from 'vitest';
import type { Lesson, SchoolPeriod, SchoolYear } from '../model/records.ts';
import {
  deriveSchoolPeriods,
  periodForTerm,
  schoolIdForPeriod,
  splitLessonsForUpperPeriods,
} from './schoolPeriods.ts';

const year: SchoolYear = {
  id: 'year',
  name: '2026/27',
  startDate: 0,
  active: true,
  cohort: '2026/27',
  schoolId: 'school',
  gradeLevel: 9,
  createdAt: 1,
};
const upperYear: SchoolYear = { ...year, oberstufe: true, oberstufeJahrgaenge: [11, 12] };

function derive(of: SchoolYear, existing: SchoolPeriod[] = []) {
  return deriveSchoolPeriods(of, existing, () => 'new', 7);
}

test('a year has one period, an upper-school year two', () => {
  expect(derive(year)).toEqual([
    {
      id: 'new',
      schoolYearId: 'year',
      schoolId: 'school',
      kind: 'regular',
      gradeLevel: 9,
      cohort: '2026/27',
      createdAt: 7,
      updatedAt: 7,
    },
  ]);
  // The kinds are called 12 and 13 even where the upper school has the grade levels 11 and 12.
  const levels = derive(upperYear).map(({ kind, gradeLevel }) => [kind, gradeLevel]);
  expect(levels).toEqual([
    ['upper-12', 11],
    ['upper-13', 12],
  ]);
});

test('an existing period keeps its `schoolId`, even null; a period without that field gets the school of the year', () => {
  const [period] = derive(year);
  expect(derive(year, [period])[0]).toBe(period);

  const withoutSchool = { ...period, id: 'known', schoolId: null };
  const promoted = derive({ ...year, gradeLevel: 10 }, [withoutSchool]);
  expect(promoted).toEqual([{ ...withoutSchool, gradeLevel: 10, updatedAt: 7 }]);

  const { schoolId: _, ...older } = period;
  expect(derive(year, [older])).toEqual([period]);
  expect(schoolIdForPeriod(older, year)).toBe('school');
  expect(schoolIdForPeriod(withoutSchool, year)).toBeNull();
});

test('in the upper school, the half-year decides which school period applies', () => {
  const periods = [...derive({ ...upperYear, id: 'other' }), ...derive(upperYear)];
  const kinds = [1, 2, 3, 4].map((term) => periodForTerm(upperYear, periods, term)?.kind);
  expect(kinds).toEqual(['upper-12', 'upper-12', 'upper-13', 'upper-13']);
  expect(periodForTerm(upperYear, periods, 1)?.schoolYearId).toBe('year');
  expect(periodForTerm(year, periods, 1)).toBeNull();
});

test('only lessons that run in both years of the upper school are split', () => {
  const lesson = { subjectId: 'maths', weekday: 1, start: '08:00', end: '08:45' };
  const lessons: Lesson[] = [
    { ...lesson, id: 'both' },
    { ...lesson, id: 'second', upperPeriod: 'upper-13' },
  ];
  expect(splitLessonsForUpperPeriods(lessons, () => 'copy')).toEqual({
    fuerZwoelf: [{ ...lesson, id: 'both', upperPeriod: 'upper-12' }],
    fuerDreizehn: [{ ...lesson, id: 'copy', upperPeriod: 'upper-13' }],
  });
});
