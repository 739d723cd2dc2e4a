import { expect, test } from 'vitest';
import type { Grade, GradingSystem } from '#/data/model/records.ts';
import { DEFAULT_GRADING_CONFIG as config } from '#/data/model/settings.ts';
import { buildGrade, buildSubject } from '#/testing/buildRecords.ts';
import { gradingOf } from '#/testing/gradingSettings.ts';
import { gradedSpan } from './gradedSpan.ts';
import { gradesPageStats } from './gradesPageStats.ts';
import { subjectGradeRows } from './subjectRows.ts';

const INPUT = { config, isDecisive: () => true, today: new Date(2026, 4, 6).getTime() };

/** The statistics of one subject with these grades, oldest first. */
function statsOf(values: number[], options: { system?: GradingSystem; passPoints?: number } = {}) {
  const { system = 'deutschland', passPoints } = options;
  const subject = buildSubject({ category: 'nebenfach', system });
  const grades = values.map((value, date) => buildGrade({ subjectId: subject.id, value, date }));
  const span = gradedSpan(grades, [subject], config);
  const termRows = subjectGradeRows([subject], grades, config);
  const rules = { ...config, passPoints };
  return gradesPageStats({ ...INPUT, term: span, termRows, year: span, system, config: rules });
}

test('the distribution has a bar for each grade, but groups points', () => {
  const countsOf = (values: number[], system: GradingSystem) =>
    statsOf(values, { system }).bars.map(({ label, count }) => `${label}: ${count}`);
  expect(countsOf([1, 1, 6], 'deutschland')).toEqual([
    '1: 2',
    '2: 0',
    '3: 0',
    '4: 0',
    '5: 0',
    '6: 1',
  ]);
  expect(countsOf([0, 3, 4, 13, 15], 'oberstufe')).toEqual([
    '0–3: 2',
    '4–6: 1',
    '7–9: 0',
    '10–12: 0',
    '13–15: 2',
  ]);
});

test('in a year graded from 1 to 6, the points of a single subject count as the grades that they equal; deleted subjects do not count', () => {
  const [german, maths] = [buildSubject(), buildSubject({ system: 'oberstufe' })];
  const grades = [
    buildGrade({ subjectId: german.id, value: 3 }),
    buildGrade({ subjectId: maths.id, value: 11 }),
    buildGrade({ subjectId: maths.id, value: 11 }),
    buildGrade({ subjectId: 'deleted', value: 6 }),
  ];
  const span = gradedSpan(grades, [german, maths], config);
  const termRows = subjectGradeRows([german, maths], grades, config);
  const system = 'deutschland';
  expect(gradesPageStats({ ...INPUT, term: span, termRows, year: span, system })).toMatchObject({
    bars: [{ count: 0 }, { count: 2 }, { count: 1 }, { count: 0 }, { count: 0 }, { count: 0 }],
    topSubject: { subject: maths, average: 11 },
    mostFrequentGrade: { value: 2, count: 2 },
    recentAverage: 7 / 3,
  });
});

test('the bars show the last twelve months, the present one included', () => {
  const subject = buildSubject();
  const on = (year: number, month: number, day: number): Grade =>
    buildGrade({ subjectId: subject.id, date: new Date(year, month - 1, day).getTime() });
  const grades = [on(2025, 5, 31), on(2025, 6, 1), on(2026, 5, 1), on(2026, 5, 31), on(2026, 6, 1)];
  const span = gradedSpan(grades, [subject], config);
  const { monthBars } = gradesPageStats({
    ...INPUT,
    term: span,
    termRows: [],
    year: span,
    system: 'deutschland',
  });
  expect(monthBars.map(({ label }) => label).join('')).toBe('JJASONDJFMAM');
  expect(monthBars.map(({ count }) => count)).toEqual([1, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 2]);
  expect(monthBars.findIndex(({ current }) => current)).toBe(11);
});

test('of equally frequent grades, the one that was given first is reported as the most frequent', () => {
  const values = [...Array(10).fill(2), ...Array(10).fill(3)];
  expect(statsOf(values).mostFrequentGrade).toEqual({ value: 2, count: 10, pct: 50 });
  expect(statsOf([]).mostFrequentGrade).toBeNull();
});

const { passPoints: berlinPoints } = gradingOf({ country: 'DE', subdivision: 'DE-BE' });

test.each<[values: number[], options: object, isCritical: boolean]>([
  [[4.2], {}, false],
  [[4.25], {}, true],
  [[4], { system: 'oberstufe' }, true],
  [[4], { system: 'oberstufe', passPoints: 4 }, false],
  [[3.5], { system: 'oberstufe', passPoints: 4 }, false],
  [[3.4], { system: 'oberstufe', passPoints: 4 }, true],
  [[4], { system: 'oberstufe', passPoints: berlinPoints }, false],
])('an average of %j with %j endangers the promotion: %s', (values, options, isCritical) => {
  expect(statsOf(values, options).criticalSubjects).toHaveLength(isCritical ? 1 : 0);
});

test.each<[values: number[], system: GradingSystem, trend: string | null]>([
  [[4, 4, 4, 4, 4, 2, 2, 2, 2, 2], 'deutschland', 'better'],
  [[4, 4, 4, 4, 4, 2, 2, 2, 2, 2], 'oberstufe', 'worse'],
  [[3, 3, 3, 3, 3, 3], 'deutschland', 'stable'],
  [[4, 4, 4, 2, 2], 'deutschland', null],
])('after %j in %s the newest grades, compared with the year, are %s', (values, system, trend) => {
  expect(statsOf(values, { system }).recentTrend).toBe(trend);
});
