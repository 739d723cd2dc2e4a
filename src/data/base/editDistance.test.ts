import { expect, test } from 'vitest';
import { editDistance } from './editDistance.ts';

test.each<[rule: string, a: string, b: string, distance: number]>([
  ['equal texts', 'physik', 'physik', 0],
  ['an empty text', '', 'bio', 3],
  ['a missing letter', 'physk', 'physik', 1],
  ['a wrong letter', 'chemie', 'chemoe', 1],
  ['swapped neighbours are one edit', 'deutshc', 'deutsch', 1],
  ['no letter can be inserted between two swapped ones', 'ca', 'abc', 3],
])('editDistance: %s', (_rule, a, b, distance) => {
  expect(editDistance(a, b)).toBe(distance);
  expect(editDistance(b, a)).toBe(distance);
});
