import { expect, test } from 'vitest';
import { type TermPoints, upperSchoolYear } from '#/testing/upperSchoolYear.ts';
import { abiturCalculatorFor } from './calculators.ts';
import { isAtRisk } from './yearEnd.ts';

const BASIC = [
  ...['Mathe', 'Geschichte', 'Biologie', 'Physik', 'Kunst'],
  ...['Religion', 'Sport', 'Politik', 'Informatik'],
];
const results = (names: string[], points: number[]): TermPoints =>
  Object.fromEntries(names.map((name) => [name, points]));
const GOOD = results(['Deutsch LK', 'Englisch LK', ...BASIC], [10, 10]);

test.each<[rule: string, points: TermPoints, isRisk: boolean]>([
  ['0 points in a course that need not count', { Sport: [10, 0] }, false],
  ['0 points in an advanced course', { 'Deutsch LK': [10, 0] }, true],
  ['weak results that better ones will replace', results(BASIC, [4, 7]), false],
  ['weak results that will become more', results(BASIC, [4, 4]), true],
])('after two half-years with %s', (_rule, points, isRisk) => {
  const input = upperSchoolYear({ ...GOOD, ...points });
  const calculator = abiturCalculatorFor('DE-NW', 2027);
  const result = calculator.compute(input);
  expect([result.prognosePassed, isAtRisk(calculator, input, result)]).toEqual([false, isRisk]);
});
