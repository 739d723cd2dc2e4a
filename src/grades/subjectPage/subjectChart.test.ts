import { expect, test } from 'vitest';
import { buildGrade } from '#/testing/buildRecords.ts';
import { chartGrades, dayLabels } from './subjectChart.ts';

test('the mean counts a doubled grade twice, from its day on', () => {
  const grades = [
    buildGrade({ value: 1 }),
    buildGrade({ value: 4, weightMultiplier: 2 }),
    buildGrade({ value: 2 }),
  ];
  expect(chartGrades(grades).map(({ mean, x }) => [mean, x])).toEqual([
    [1, 3],
    [3, 50],
    [2.75, 97],
  ]);
});

test('a single grade stands in the middle', () => {
  expect(chartGrades([buildGrade()])[0].x).toBe(50);
});

test.each([
  [6, 6],
  [7, 4],
  [13, 5],
  [60, 6],
])('%i grades have %i days below them', (gradeCount, labelCount) => {
  const grades = Array.from({ length: gradeCount }, () => buildGrade());
  expect(dayLabels(chartGrades(grades), String)).toHaveLength(labelCount);
});
