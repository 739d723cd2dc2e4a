import { expect, test } from 'vitest';
import { gradeScale } from '#/data/subjects/gradeScales.ts';
import { averageGain } from '../rules/trends.ts';
import { describeGain } from './averageChange.ts';

test.each<[before: number | null, after: number, text: string | undefined]>([
  [2, 1.994, '↑ 0,01'],
  [2, 2.2, '↓ 0,20'],
  [2, 2.004, undefined],
  [null, 2, undefined],
])('on the scale from 1 to 6, a change from %f to %f is shown as %s', (before, after, text) => {
  expect(describeGain(averageGain(before, after, gradeScale('deutschland')))?.text).toBe(text);
});
