import { expect, test } from 'vitest';
import { buildPublicHoliday } from '#/testing/buildRecords.ts';
import type { Holiday } from '../model/records.ts';
import type { RotationWeek, WeekRotation } from '../model/settings.ts';
import {
  createWeekResolver,
  lessonRunsInWeek,
  mergeForeignWeeks,
  nextWeekName,
  normalizeWeekRotation,
  withWeeksOf,
} from './weekRotation.ts';

const A = { id: 'a', name: 'A' };
const B = { id: 'b', name: 'B' };

function buildRotation(fields: Partial<WeekRotation> = {}): WeekRotation {
  const anchor = { anchorMonday: '2025-09-01', anchorIndex: 0, skipHolidayWeeks: false };
  return { weeks: [A, B], pattern: ['a', 'b'], ...anchor, ...fields };
}

function holiday(startDate: string, endDate: string): Holiday {
  return { id: startDate, cacheKey: 'DE-BY:2025', name: 'Ferien', startDate, endDate };
}

const skipping = buildRotation({ skipHolidayWeeks: true });
const threeWeeks = buildRotation({
  weeks: [A, B, { id: 'c', name: 'C' }],
  pattern: ['a', 'b', 'c'],
  skipHolidayWeeks: true,
});
const secondWeekOff = [holiday('2025-09-08', '2025-09-12')];
const fridayIsSchool = [holiday('2025-09-08', '2025-09-11')];
const fridayIsPublic = [...fridayIsSchool, buildPublicHoliday('Feiertag', '2025-09-12')];

test.each<[rule: string, day: string, weekId: string | null, WeekRotation, Holiday[]?]>([
  ['the week after the anchor', '2025-09-08', 'b', buildRotation()],
  ['two weeks after the anchor', '2025-09-15', 'a', buildRotation()],
  ['the week before the anchor', '2025-08-25', 'b', buildRotation()],
  ['a Sunday belongs to the week that began on Monday', '2025-09-07', 'a', buildRotation()],
  ['across both clock changes', '2026-08-31', 'a', buildRotation()],
  ['a holiday week is like the school week after it', '2025-09-08', 'b', skipping, secondWeekOff],
  ['the school week after a holiday week', '2025-09-15', 'b', skipping, secondWeekOff],
  ['the second school week after a holiday week', '2025-09-22', 'a', skipping, secondWeekOff],
  ['a week with one school day advances the cycle', '2025-09-15', 'a', skipping, fridayIsSchool],
  [
    'a week that is free only thanks to a public holiday advances the cycle',
    '2025-09-15',
    'a',
    skipping,
    fridayIsPublic,
  ],
  [
    'a holiday week before the anchor',
    '2025-08-18',
    'b',
    skipping,
    [holiday('2025-08-18', '2025-08-22')],
  ],
  ['the last of three weeks, before the anchor', '2025-08-25', 'c', threeWeeks],
  ['a week in the pattern twice', '2025-09-15', 'b', buildRotation({ pattern: ['a', 'b', 'b'] })],
  ['one week is no rotation', '2025-09-08', null, buildRotation({ weeks: [A] })],
  ['an empty pattern is no rotation', '2025-09-08', null, buildRotation({ pattern: [] })],
])('week resolver: %s', (_rule, day, weekId, rotation, holidays) => {
  const resolve = createWeekResolver(rotation, holidays);
  expect(resolve(new Date(`${day}T23:30`))).toBe(weekId);
  expect(resolve(new Date(`${day}T00:00`))).toBe(weekId);
});

test('`skipHolidayWeeks` has no effect on dates more than five years from the anchor', () => {
  const day = new Date('2031-06-02T12:00');
  const weekWithoutSkipping = createWeekResolver(buildRotation())(day);
  expect(createWeekResolver(skipping, secondWeekOff)(day)).toBe(weekWithoutSkipping);
});

test.each<[weeks: string[] | undefined, weekId: string | null, runs: boolean]>([
  [undefined, 'a', true],
  [[], 'a', true],
  [['b'], null, true],
  [['b'], 'a', false],
])('a lesson with weeks %j runs in week %j: %j', (weeks, weekId, runs) => {
  expect(lessonRunsInWeek({ weeks }, weekId)).toBe(runs);
});

test('nextWeekName returns the first free letter, then names such as "Woche 9"', () => {
  const named = (...names: string[]) => names.map((name) => ({ id: name, name }));
  expect(nextWeekName(named(' a', 'B'))).toBe('C');
  expect(nextWeekName(named(...'ABCDEFGH'))).toBe('Woche 9');
});

test.each<[fields: Partial<WeekRotation>, expected: Partial<WeekRotation>]>([
  [
    { pattern: ['x', 'b'], anchorIndex: 1 },
    { pattern: ['b'], anchorIndex: 0 },
  ],
  [
    { pattern: ['x'], anchorIndex: 5 },
    { pattern: ['a', 'b'], anchorIndex: 1 },
  ],
  [{ anchorIndex: -1 }, { anchorIndex: 1 }],
  [
    { weeks: [], anchorIndex: 3 },
    { pattern: [], anchorIndex: 0 },
  ],
])('the pattern loses unknown weeks, and anchorIndex stays inside it: %j', (fields, expected) => {
  expect(normalizeWeekRotation(buildRotation(fields))).toMatchObject(expected);
});

test('mergeForeignWeeks adds the missing weeks that lessons refer to, but never makes a rotation of one week', () => {
  const today = new Date('2025-10-01T12:00');
  const lessons = [{ weeks: ['x'] }, {}, { weeks: ['y', 'x'] }];

  // In any order, so that two devices give the weeks the same names.
  for (const found of [lessons, lessons.toReversed()]) {
    expect(mergeForeignWeeks(undefined, found, today)).toEqual({
      weeks: [
        { id: 'x', name: 'A' },
        { id: 'y', name: 'B' },
      ],
      pattern: ['x', 'y'],
      anchorMonday: '2025-09-29',
      anchorIndex: 0,
      skipHolidayWeeks: false,
    });
  }
  expect(mergeForeignWeeks(skipping, [{ weeks: ['x', 'a'] }], today)).toEqual({
    ...skipping,
    weeks: [A, B, { id: 'x', name: 'C' }],
    pattern: ['a', 'b', 'x'],
  });
  expect(mergeForeignWeeks(undefined, [{ weeks: ['x'] }], today)).toBeNull();
  expect(mergeForeignWeeks(skipping, [{ weeks: ['a'] }], today)).toBeNull();
  expect(mergeForeignWeeks(skipping, [{ weeks: ['week-A'] }], today), 'another A').toBeNull();
});

test('withWeeksOf gives new weeks the ids of the account, but none that an own week has', () => {
  const account = buildRotation({ weeks: [A, B], pattern: ['a', 'b'] });
  const idsOf = (...weeks: RotationWeek[]) => {
    const pattern = weeks.map(({ id }) => id);
    return withWeeksOf(account, buildRotation({ weeks, pattern })).pattern;
  };
  const newB = { id: 'week-B', name: 'B' };
  expect(idsOf({ id: 'week-A', name: 'A' }, newB)).toEqual(['a', 'b']);
  expect(idsOf({ ...A, name: 'B' }, { ...B, name: 'A' })).toEqual(['a', 'b']);
  expect(idsOf(A, { ...B, name: 'Blau' }, newB)).toEqual(['a', 'b', 'week-B']);
});
