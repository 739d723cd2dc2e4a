import { expect, test } from 'vitest';
import type { SchoolYear } from '../model/records.ts';
import { inSecondClass, runsYearLate } from './lateUpperSchool.ts';

/** A pupil joined the app in class 13, and an earlier version stored the start a year too late. */
const year: SchoolYear = {
  id: 'year',
  name: 'Oberstufe',
  startDate: new Date(2026, 8, 1).getTime(),
  active: true,
  oberstufe: true,
  gradeLevel: 13,
  createdAt: new Date(2026, 11, 8).getTime(),
};

test.each<[pupil: string, fields: Partial<SchoolYear>, isLate: boolean]>([
  ['in class 13', {}, true],
  ['in class 12', { gradeLevel: 12 }, false],
  ['in class 12, the last one', { gradeLevel: 12, oberstufeJahrgaenge: [11, 12] }, true],
  ['in class 13 with the right start', { startDate: Date.UTC(2025, 8, 1) }, false],
  ['who joined in the summer before class 13', { createdAt: Date.UTC(2027, 6, 20) }, false],
  ['in class 13 of a BOS', { oberstufe: false }, false],
])('runsYearLate of a pupil %s (%j): %s', (_pupil, fields, isLate) => {
  expect(runsYearLate({ ...year, ...fields })).toBe(isLate);
});

test('entries dated in class 13 move to its half-years 3 and 4, unless some entries are already there', () => {
  const entry = (day: string, term?: 1 | 2 | 3) => ({ term, date: Date.parse(day) });
  const moved = (...entries: ReturnType<typeof entry>[]) =>
    inSecondClass(entries, year, ({ date }) => date).map(({ term }) => term);
  const inClass12 = entry('2026-03-10', 2);
  expect(moved(inClass12, entry('2026-10-10'), entry('2027-03-10', 2))).toEqual([3, 4]);
  expect(moved(entry('2026-10-10', 1), entry('2026-11-10', 3))).toEqual([]);
});
