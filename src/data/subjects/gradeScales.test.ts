import { expect, test } from 'vitest';
import { buildGrade, buildSubject } from '#/testing/buildRecords.ts';
import type { GradingSystem, SchoolYear, Subject } from '../model/records.ts';
import { gradeScale, gradesOutsideScale, resolveGradingSystem } from './gradeScales.ts';

const year = (fields: Partial<SchoolYear>): SchoolYear => ({
  id: 'year',
  name: '2026/27',
  startDate: 0,
  active: true,
  createdAt: 0,
  ...fields,
});
const german = buildSubject({ system: 'deutschland' });
const austrian = buildSubject({ system: 'austria' });
const upper = buildSubject({ system: 'oberstufe' });

test.each<[rule: string, SchoolYear | null, Subject[], GradingSystem | undefined, GradingSystem]>([
  ['an upper-school year has points', year({ oberstufe: true }), [german], 'austria', 'oberstufe'],
  [
    'the first subject that is not graded in points decides',
    year({}),
    [upper, austrian, german],
    'deutschland',
    'austria',
  ],
  ['only upper-school subjects: points', year({}), [upper], 'deutschland', 'oberstufe'],
  ['no subjects: the settings decide', null, [], 'austria', 'austria'],
  ['neither subjects nor settings', null, [], undefined, 'deutschland'],
  ['lower classes have no points', year({ schoolType: 'G' }), [], 'oberstufe', 'deutschland'],
  ['a Fachoberschule has points', year({ schoolType: 'F' }), [], 'oberstufe', 'oberstufe'],
])('resolveGradingSystem: %s', (_rule, schoolYear, subjects, system, resolved) => {
  expect(resolveGradingSystem(schoolYear, subjects, system && { system })).toBe(resolved);
});

test('gradesOutsideScale finds the grades that another grading system does not have', () => {
  const [six, pending, five] = [
    buildGrade({ value: 6 }),
    buildGrade({ value: 0, isPending: true }),
    buildGrade({ value: 5 }),
  ];
  expect(gradesOutsideScale([six, pending, five], 'austria')).toEqual([six]);
});

test('grades are shown as whole numbers, points with their unit', () => {
  expect(gradeScale('deutschland').formatValue(2.5)).toBe('3');
  expect(gradeScale('oberstufe').formatValue(12)).toBe('12 P');
});
