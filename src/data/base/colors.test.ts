import { expect, test } from 'vitest';
import { mixHexColors, parseHexColor, readableTextColor } from './colors.ts';

test.each([
  [' #ABC ', '#aabbcc'],
  ['10B981', '#10b981'],
  ['#12345', null],
  ['url(//example.org/x.png)', null],
])('parseHexColor of "%s"', (text, color) => {
  expect(parseHexColor(text)).toBe(color);
});

test('a mixed colour keeps its leading zeros, and a factor above 1 gives the second colour', () => {
  expect(mixHexColors('#000000', '#040302', 0.5)).toBe('#020201');
  expect(mixHexColors('#000000', '#ffffff', 2)).toBe('#ffffff');
});

test.each([
  ['#f59e0b', '#0f1220'],
  ['#10b981', '#ffffff'],
  ['#fff', '#0f1220'],
  ['var(--tone)', '#ffffff'],
])('text on %s is %s', (background, color) => {
  expect(readableTextColor(background)).toBe(color);
});
