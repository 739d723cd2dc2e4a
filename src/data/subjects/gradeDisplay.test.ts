import { expect, test } from 'vitest';
import type { GradingSystem } from '../model/records.ts';
import {
  formatAverage,
  formatDecimal,
  formatGradeValue,
  gradeColor,
  gradeScalePosition,
  gradeWord,
  gradeWordSuffix,
  pointsToGradeMark,
} from './gradeDisplay.ts';
import { gradeScale } from './gradeScales.ts';

test.each<[value: number, system: GradingSystem, color: string]>([
  [2, 'deutschland', '#22c55e'],
  [2.5, 'deutschland', '#8cb235'],
  [1.25, 'deutschland', '#15bc78'],
  [7, 'deutschland', '#991b1b'],
  [0.3, 'deutschland', '#10b981'],
  [3.5, 'austria', '#f78911'],
  [6, 'austria', '#ef4444'],
  [7.5, 'oberstufe', '#f0a211'],
  [8.5, 'oberstufe', '#b4b724'],
  [-3, 'oberstufe', '#c01818'],
  [20, 'oberstufe', '#12c2a8'],
  [Number.NaN, 'deutschland', '#94a3b8'],
  [Number.POSITIVE_INFINITY, 'oberstufe', '#94a3b8'],
])('the colour of %f in "%s" is %s', (value, system, color) => {
  expect(gradeColor(value, system)).toBe(color);
});

test.each<[value: number, system: GradingSystem, word: string | null]>([
  [2.4, 'deutschland', 'gut'],
  [2.5, 'deutschland', 'befriedigend'],
  [4, 'austria', 'genügend'],
  [6, 'austria', null],
  [0, 'deutschland', null],
  [12, 'oberstufe', 'Note 2+'],
])('the word for %f in "%s" is %s', (value, system, word) => {
  expect(gradeWord(value, system)).toBe(word);
  expect(gradeWordSuffix(value, system)).toBe(word ? ` · ${word}` : '');
});

test('points are rounded, and those outside the scale get the grade at its nearest end', () => {
  expect([-1, 0, 0.5, 3.5, 15, 99].map(pointsToGradeMark)).toEqual([
    '6',
    '6',
    '6',
    '4-',
    '1+',
    '1+',
  ]);
});

test('numbers are rounded and have a decimal comma; zero has no minus, and a dash replaces a missing number', () => {
  expect([1, 2, 3].map((digits) => formatAverage(2.3333, 'deutschland', digits))).toEqual([
    '2,3',
    '2,33',
    '2,333',
  ]);
  expect(formatAverage(null)).toBe('–');
  expect(formatDecimal(Number.NaN)).toBe('–');
  expect(formatDecimal(2.5, 0)).toBe('3');
  expect(formatDecimal(2.345)).toBe('2,35');
  // 9.55 with the rounding error of a calculation.
  expect(formatDecimal(9.549999999999999, 1)).toBe('9,6');
  expect(formatDecimal(-0.4)).toBe('-0,40');
  expect(formatDecimal(-0.001)).toBe('0,00');
});

test.each<[value: number, system: GradingSystem, text: string]>([
  [11.6, 'oberstufe', '12 P'],
  [2, 'deutschland', '2'],
  [2.5, 'austria', '2,50'],
])('the grade %f in "%s" reads %s', (value, system, text) => {
  expect(formatGradeValue(value, system)).toBe(text);
});

test('the position on a scale is 1 for the best value, and 0 for the worst and anything beyond it', () => {
  const [grades, points] = [gradeScale('deutschland'), gradeScale('oberstufe')];
  expect([1, 2, 6, 7].map((value) => gradeScalePosition(value, grades))).toEqual([1, 0.8, 0, 0]);
  expect([0, 15].map((value) => gradeScalePosition(value, points))).toEqual([0, 1]);
});

test('on a scale with a single value, its position is 0', () => {
  expect(gradeScalePosition(1, { ...gradeScale('deutschland'), min: 1, max: 1 })).toBe(0);
});
