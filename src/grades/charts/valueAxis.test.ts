import { expect, test } from 'vitest';
import type { GradingSystem } from '#/data/model/records.ts';
import { gradeScale } from '#/data/subjects/gradeScales.ts';
import { fittingValueAxis } from './valueAxis.ts';

test.each<[rule: string, system: GradingSystem, values: number[], fromTop: string[]]>([
  ['whole grades around the values, the best on top', 'deutschland', [2, 2.4], ['2', '3']],
  ['equal values get room on both sides', 'deutschland', [2], ['1', '2', '3']],
  ['the best grade of all has room on one side only', 'austria', [1], ['1', '2']],
  ['wide spreads have fewer ticks', 'oberstufe', [3, 14], ['15 P', '12 P', '9 P', '6 P', '3 P']],
  [
    'ticks start at multiples of their step',
    'oberstufe',
    [5, 11],
    ['12 P', '10 P', '8 P', '6 P', '4 P'],
  ],
  ['without values, the whole scale is shown', 'deutschland', [], ['1', '3', '5']],
])('fittingValueAxis: %s', (_rule, system, values, fromTop) => {
  const { ticks } = fittingValueAxis(gradeScale(system), values);
  expect(ticks.toSorted((a, b) => a.at - b.at).map(({ text }) => text)).toEqual(fromTop);
});

test('the axis leaves 8 percent free at both ends', () => {
  const { yOf } = fittingValueAxis(gradeScale('deutschland'), [2, 3]);
  expect([2, 2.5, 3].map(yOf)).toEqual([8, 50, 92]);
});
