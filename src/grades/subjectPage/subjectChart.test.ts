import { expect, test } from 'vitest';
import type { Grade } from '#/data/model/records.ts';
import { buildGrade } from '#/testing/buildRecords.ts';
import { chartGrades, dayLabels } from './subjectChart.ts';

const countOf = (grades: Grade[]) => grades.length;

test('a grade that the average leaves out is in the chart, but not on its average line', () => {
  const [first, second, third] = [buildGrade(), buildGrade(), buildGrade()];
  const chart = chartGrades([first, second, third], [first, third], countOf);
  expect(chart.map(({ average, x }) => [average, x])).toEqual([
    [1, 3],
    [null, 50],
    [2, 97],
  ]);
});

test('a single grade is in the middle', () => {
  expect(chartGrades([buildGrade()], [], countOf)[0].x).toBe(50);
});

test.each([
  [6, 6],
  [7, 4],
  [13, 5],
  [60, 6],
])('at most 6 date labels, at equal distances: %i grades have %i', (gradeCount, labelCount) => {
  const grades = Array.from({ length: gradeCount }, () => buildGrade());
  expect(dayLabels(chartGrades(grades, grades, countOf), String)).toHaveLength(labelCount);
});
