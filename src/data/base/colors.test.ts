import { expect, test } from 'vitest';
import { hexToRgba, hexWithAlpha } from './colors.ts';

test.each([
  ['#abc', undefined, 'rgba(170,187,204,1)'],
  ['0a0b0c', 0.85, 'rgba(10,11,12,0.85)'],
])('hexToRgba of %s', (hex, alpha, text) => {
  expect(hexToRgba(hex, alpha)).toBe(text);
});

test.each([
  [0.5, '#aabbcc80'],
  [0.01, '#aabbcc03'],
  [1, '#aabbccff'],
])('hexWithAlpha with %s', (fraction, text) => {
  expect(hexWithAlpha('#aabbcc', fraction)).toBe(text);
});
