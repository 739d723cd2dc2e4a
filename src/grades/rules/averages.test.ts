import { describe, expect, test } from 'vitest';
import type { Grade } from '#/data/model/records.ts';
import {
  DEFAULT_GRADING_CONFIG,
  DEFAULT_SETTINGS,
  type GradingConfig,
} from '#/data/model/settings.ts';
import { buildGrade, buildSubject } from '#/testing/buildRecords.ts';
import {
  overallAverage,
  splitWrittenOralAverages,
  subjectAverage,
  subjectAveragePoints,
} from './averages.ts';
import { gradingRules } from './gradingRules.ts';

const config: GradingConfig = {
  ...DEFAULT_GRADING_CONFIG,
  customKinds: [
    { id: 'custom-kurzarbeit', label: 'Kurzarbeit', weighting: 'large' },
    { id: 'custom-heft', label: 'Heftführung', weighting: 'rest' },
  ],
};

const maths = buildSubject({ category: 'hauptfach' });
const art = buildSubject({ category: 'nebenfach' });
const upperMaths = buildSubject({ category: 'hauptfach', system: 'oberstufe' });

const written = (value: number, fields?: Partial<Grade>) =>
  buildGrade({ subjectId: maths.id, kind: 'schulaufgabe', value, ...fields });
const oral = (value: number, fields?: Partial<Grade>) =>
  buildGrade({ subjectId: maths.id, kind: 'muendlich', value, ...fields });

const dayOf = (year: number, month: number) => new Date(year, month - 1, 1).getTime();

describe('subjectAverage', () => {
  test.each<[rule: string, grades: Grade[], average: number | null]>([
    ['written grades count twice', [written(3), oral(1), oral(2)], 2.5],
    ['without written grades, only the others count', [oral(1), oral(2)], 1.5],
    ['a doubled grade counts as two', [oral(1, { weightMultiplier: 2 }), oral(4)], 2],
    ['a multiplier of 0 counts as 1', [oral(1, { weightMultiplier: 0 }), oral(4)], 2.5],
    ['a negative multiplier counts as 1', [oral(1, { weightMultiplier: -3 }), oral(4)], 2.5],
    ['an announced test does not count yet', [oral(0, { isPending: true })], null],
    ['a value that is not a number does not count', [oral(Number.NaN), oral(2)], 2],
    ['own kinds can count twice', [oral(4, { kind: 'custom-kurzarbeit' }), oral(1)], 3],
    ['own kinds can count once', [written(4), oral(1, { kind: 'custom-heft' })], 3],
    ['a deleted own kind counts once', [written(4), oral(1, { kind: 'custom-gone' })], 3],
    ['grades of other subjects do not count', [oral(1), oral(5, { subjectId: art.id })], 1],
  ])('%s', (_rule, grades, average) => {
    expect(subjectAverage(grades, maths, config)).toBe(average);
  });

  test('the category decides how grades count until the subject has a profile of its own', () => {
    const grades = [written(4), oral(1), oral(1)];
    const inSubject = (fields: object) => subjectAverage(grades, { ...maths, ...fields }, config);

    expect(inSubject({ category: 'nebenfach' })).toBe(2);
    expect(inSubject({ category: 'hauptfach-1zu1' })).toBe(2.5);
    expect(inSubject({ gradingProfile: { mode: 'all-equal' } })).toBe(2);
    expect(
      inSubject({
        gradingProfile: { mode: 'written-and-other', writtenWeight: 1, otherWeight: 2 },
      }),
    ).toBe(2);
  });

  test('in the upper school, written and other grades count half each in every category, unless the subject has a profile', () => {
    const grades = [9, 12, 14].map((value, index) =>
      buildGrade({ subjectId: upperMaths.id, value, kind: index === 0 ? 'klausur' : 'muendlich' }),
    );
    expect(subjectAverage(grades, upperMaths, config)).toBe(11);
    expect(subjectAverage(grades, { ...upperMaths, category: 'nebenfach' }, config)).toBe(11);
    expect(
      subjectAverage(grades, { ...upperMaths, gradingProfile: { mode: 'all-equal' } }, config),
    ).toBeCloseTo(35 / 3);
  });
});

test('splitWrittenOralAverages returns the average and the number of results of each side', () => {
  const grades = [written(3), written(0, { isPending: true }), written(2, { subjectId: art.id })];
  expect(splitWrittenOralAverages(grades, maths, config)).toEqual({
    written: 3,
    oral: null,
    writtenCount: 1,
    oralCount: 0,
    weights: null,
  });
});

test.each([
  // Less than one point counts as 0.
  [0.7, 0],
  [1, 1],
  [10.4, 10],
  [14.5, 15],
  // Exactly 4.5, but computed as 4.499999999999999.
  [6 * 0.7 + 1 * 0.3, 5],
])('subjectAveragePoints: an average of %f is worth %i points', (value, points) => {
  const grades = [buildGrade({ subjectId: upperMaths.id, value })];
  expect(subjectAveragePoints(grades, upperMaths, config)).toBe(points);
});

test('every subject with a result counts once in the overall average', () => {
  const german = buildSubject();
  const grades = [oral(1), oral(1), oral(1), oral(4, { subjectId: art.id })];
  expect(overallAverage(grades, [maths, art, german], config)).toBe(2.5);
  expect(overallAverage(grades, [maths], config)).toBe(1);
  expect(overallAverage(grades, [german], config)).toBeNull();
});

test('the overall average converts the subjects that are not on the scale of the school year', () => {
  const grades = [oral(5, { subjectId: upperMaths.id }), oral(2), oral(3, { subjectId: art.id })];
  const average = (rules = gradingRules(DEFAULT_SETTINGS, {})) =>
    overallAverage(grades, [upperMaths, maths, art], rules);
  // 5 points equal grade 4, and grades 2 and 3 equal 11 and 8 points.
  expect(average()).toBe(3);
  expect(average(gradingRules(DEFAULT_SETTINGS, { oberstufe: true }))).toBe(8);
});

test('in the upper school, the average is the mean of the half-years, each rounded to whole points', () => {
  const upperArt = buildSubject({ system: 'oberstufe' });
  const points = (subjectId: string, value: number, term?: Grade['term']) =>
    buildGrade({ subjectId, value, term });
  const grades = [
    points(upperMaths.id, 10.4),
    points(upperMaths.id, 11, 2),
    points(upperArt.id, 8, 1),
  ];
  const rules = gradingRules(DEFAULT_SETTINGS, { oberstufe: true });
  expect(subjectAverage(grades, upperMaths, rules)).toBe(10.5);
  expect(overallAverage(grades, [upperMaths, upperArt], rules)).toBe(9.25);
  // A subject with points in another class has one average for the whole year.
  expect(subjectAverage(grades, upperMaths, gradingRules(DEFAULT_SETTINGS, {}))).toBe(10.7);
});

test.each([
  ['F', 'DE-BY', 6.5],
  ['B', 'DE-BY', 6.5],
  ['F', 'DE-HE', 7],
] as const)('school type %s in %s has the average %d', (schoolType, subdivision, average) => {
  const year = { schoolType, region: { country: 'DE' as const, subdivision } };
  // The two half-years have 9 and 4 points.
  const grades = [
    buildGrade({ subjectId: upperMaths.id, value: 9, date: dayOf(2026, 11) }),
    buildGrade({ subjectId: upperMaths.id, value: 8, date: dayOf(2026, 12) }),
    buildGrade({ subjectId: upperMaths.id, value: 4, date: dayOf(2027, 2) }),
  ];
  expect(subjectAverage(grades, upperMaths, gradingRules(DEFAULT_SETTINGS, year))).toBe(average);
});
