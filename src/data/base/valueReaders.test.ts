import { afterAll, beforeAll, expect, test } from 'vitest';
import { setClock } from '#/data/base/clock.ts';
import { readClockTime, readNumber, readTimestamp } from './valueReaders.ts';

const NOW = Date.UTC(2026, 9, 14, 12);

beforeAll(() => setClock(NOW));
afterAll(() => setClock(null));

test.each([
  [1_700_000_000, 1_700_000_000_000],
  [1_700_000_000_000, 1_700_000_000_000],
  [1e12, 1e15],
  ['2025-10-14T12:00:00Z', Date.UTC(2025, 9, 14, 12)],
  ['gestern', NOW],
  [true, NOW],
  [1e300, NOW],
])('readTimestamp reads %j; numbers up to 1e12 are seconds', (value, time) => {
  expect(readTimestamp(value)).toBe(time);
});

test.each([
  ['7,5', 7.5],
  ['12 Punkte', 12],
  ['sehr gut', 0],
  [null, 0],
])('readNumber: %j', (value, number) => {
  expect(readNumber(value, 0)).toBe(number);
});

test.each([
  ['08:45', '08:45'],
  ['8:45 Uhr', '08:45'],
  ['25:00', '10:00'],
  [8, '10:00'],
])('readClockTime: %j', (value, time) => {
  expect(readClockTime(value, '10:00')).toBe(time);
});
