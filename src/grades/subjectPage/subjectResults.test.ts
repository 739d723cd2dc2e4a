import { expect, test } from 'vitest';
import type { Grade } from '#/data/model/records.ts';
import { upperSchoolTerms } from '#/data/model/schoolConstants.ts';
import { DEFAULT_SETTINGS } from '#/data/model/settings.ts';
import { buildGrade, buildSubject } from '#/testing/buildRecords.ts';
import { gradingSettings } from '../rules/gradingRules.ts';
import { subjectResults, type TermSelection } from './subjectResults.ts';

const course = buildSubject({ system: 'oberstufe' });
const points = (term: Grade['term'], value: number, fields?: Partial<Grade>) =>
  buildGrade({ subjectId: course.id, term, value, kind: 'klausur', ...fields });

const GRADES = [
  points(undefined, 11),
  points(2, 9),
  points(2, 8.6),
  points(3, 0, { isPending: true }),
];

function standing(selected: TermSelection, isUpperSchool = true) {
  return subjectResults({
    subject: course,
    grades: GRADES,
    terms: isUpperSchool ? upperSchoolTerms().slice(0, 3) : null,
    selected,
    presentTerm: 3,
    config: gradingSettings(DEFAULT_SETTINGS, { oberstufe: isUpperSchool }),
  });
}

test.each<[what: string, selected: TermSelection, average: number | null, results: number]>([
  ['all half-years count alike, however many grades they have', 'all', 10, 3],
  ['a grade without a half-year belongs to the first', 1, 11, 1],
  ['the average of a half-year is rounded to whole points', 2, 9, 2],
  ['an announced test alone makes no average', 3, null, 0],
])('upper school: %s', (_what, selected, average, results) => {
  const shown = standing(selected);
  expect(shown.average).toBe(average);
  expect(shown.results).toHaveLength(results);
});

test.each<[selected: TermSelection, tests: number]>([
  [2, 0],
  [3, 1],
  ['all', 1],
])('half-year %s offers %i announced tests to the what-if calculator', (selected, tests) => {
  expect(standing(selected).pending).toHaveLength(tests);
});

test('each half-year has its points and its number of grades', () => {
  expect(standing('all').halfYears).toEqual([
    { term: 1, label: '12/1', points: 11, gradeCount: 1 },
    { term: 2, label: '12/2', points: 9, gradeCount: 2 },
    { term: 3, label: '13/1', points: null, gradeCount: 0 },
  ]);
});

test('outside the upper school, a selected half-year changes nothing', () => {
  const shown = standing(2, false);
  expect(shown.results).toHaveLength(3);
  expect(shown.average).toBeCloseTo((11 + 9 + 8.6) / 3);
  expect(shown.halfYears).toBeNull();
});
