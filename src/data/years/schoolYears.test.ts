import { describe, expect, test } from 'vitest';
import { buildHoliday } from '#/testing/buildRecords.ts';
import type { Holiday, Region, SchoolYear } from '../model/records.ts';
import { type AppSettings, DEFAULT_SETTINGS } from '../model/settings.ts';
import {
  checkSchoolYearCreation,
  cohortLabel,
  defaultSchoolYearName,
  defaultSchoolYearStart,
  isPastChristmasOfStartYear,
  nextStartYear,
  normalizeSchoolYear,
  pendingNewSchoolYearStart,
  schoolYearLabel,
  yearsStartingIn,
} from './schoolYears.ts';

const region: Region = { country: 'DE', subdivision: 'DE-BY' };
const holidays = [
  buildHoliday('Osterferien', '2026-03-30', '2026-04-10'),
  buildHoliday('Sommerferien', '2026-08-03', '2026-09-11'),
  buildHoliday('Projektwoche', '2026-09-14', '2026-09-18'),
];
const year: SchoolYear = {
  id: 'year',
  name: 'Mein Jahr',
  startDate: new Date(2026, 8, 1).getTime(),
  active: true,
  createdAt: 5,
};
const lastYear = { ...year, startDate: new Date(2025, 8, 1).getTime() };
const yearBeforeLast = { ...year, startDate: new Date(2024, 8, 1).getTime() };

test('names of school years and cohorts', () => {
  expect(schoolYearLabel(2025)).toBe('2025/26');
  expect(schoolYearLabel(2099)).toBe('2099/00');
  expect(cohortLabel(2025, true)).toBe('Oberstufe 2025-2027');
});

const hessen = [buildHoliday('Sommerferien', '2026-06-29', '2026-08-07')];

test.each<[date: Date, holidays: Holiday[], name: string, start: Date]>([
  [new Date(2026, 6, 31), [], '2025/26', new Date(2025, 8, 1)],
  [new Date(2026, 7, 1), [], '2026/27', new Date(2026, 8, 1)],
  [new Date(2026, 5, 28), hessen, '2025/26', new Date(2025, 8, 1)],
  [new Date(2026, 5, 29), hessen, '2026/27', new Date(2026, 8, 1)],
])('on %s, with the holidays %o, the setup creates the year %s', (date, known, name, start) => {
  expect(defaultSchoolYearName(date.getTime(), known)).toBe(name);
  expect(defaultSchoolYearStart(date.getTime(), known)).toBe(start.getTime());
});

test.each<[rule: string, oberstufe: boolean, date: Date, next: number]>([
  ['it begins a year after the last one', false, new Date(2026, 8, 20), 2026],
  ['it can be prepared in July', false, new Date(2026, 6, 1), 2026],
  ['the upper school lasts two years', true, new Date(2026, 8, 20), 2027],
  ['after three years away, it is the current year', false, new Date(2029, 0, 9), 2028],
])('the next school year: %s', (_rule, oberstufe, date, next) => {
  expect(nextStartYear({ ...lastYear, oberstufe }, date.getTime())).toBe(next);
});

describe('checkSchoolYearCreation', () => {
  type Question = Parameters<typeof checkSchoolYearCreation>[0];
  const question: Question = { targetStartYear: 2026, today: '2026-08-02', region, holidays };
  test.each<[rule: string, fields: Partial<Question>, result: object]>([
    [
      'is locked until the summer holidays',
      {},
      {
        allowed: false,
        reason: 'locked-until-summer',
        releaseDate: '2026-08-03',
        message: 'Das Schuljahr 2026/27 kannst du ab dem 03.08.2026 anlegen.',
      },
    ],
    [
      'is allowed from the first day of the summer holidays',
      { today: '2026-08-03' },
      { allowed: true, reason: 'available', releaseDate: '2026-08-03' },
    ],
    [
      'allows a second year that starts in the same autumn as an existing one',
      { existingStartYears: [2026] },
      { allowed: true, reason: 'available' },
    ],
    ['allows earlier years', { targetStartYear: 2024 }, { allowed: true }],
    ['refuses a start in two years', { targetStartYear: 2028 }, { reason: 'too-far-in-future' }],
    ['refuses unknown holidays', { targetStartYear: 2027 }, { reason: 'missing-summer-holiday' }],
    ['allows unknown holidays from 1 August on', { holidays: [] }, { allowed: true }],
    ['refuses an unknown state', { region: { country: 'DE' } }, { reason: 'missing-region' }],
    ['asks no Swiss for a canton', { region: { country: 'CH' }, holidays: [] }, { allowed: true }],
  ])('%s', (_rule, fields, result) => {
    expect(checkSchoolYearCreation({ ...question, ...fields })).toMatchObject(result);
  });

  test('refuses a day that does not exist', () => {
    const today = '2026-02-30';
    expect(() => checkSchoolYearCreation({ ...question, today })).toThrow(
      'Ungültiges Tagesdatum: 2026-02-30',
    );
  });
});

test.each<[rule: string, today: string, years: SchoolYear[], startYear: number | null]>([
  ['not before the first school day', '2026-09-20', [], null],
  ['from the first school day on', '2026-09-21', [], 2026],
  ['not when the year exists', '2026-09-21', [year], null],
  ['when the year exists, but is archived', '2026-09-21', [{ ...year, archived: true }], 2026],
  [
    'not in the second year of the upper school',
    '2026-09-21',
    [{ ...lastYear, oberstufe: true }],
    null,
  ],
  ['a year after the start of a regular school year', '2026-09-21', [lastYear], 2026],
  ['after New Year, if the pupil was away in autumn', '2026-01-08', [yearBeforeLast], 2025],
  ['until the summer holidays', '2026-08-02', [yearBeforeLast], 2025],
  ['not in the summer holidays', '2026-08-03', [yearBeforeLast], null],
  ['not in spring if the planner’s first year begins next autumn', '2026-05-08', [year], null],
  ['while the holidays are unknown, not before 15 August', '2027-08-14', [], null],
  ['while the holidays are unknown, once school has begun in Switzerland', '2027-08-15', [], 2027],
])('a pupil still at school is offered a new year: %s', (_rule, today, years, startYear) => {
  expect(pendingNewSchoolYearStart(false, today, holidays, years)).toBe(startYear);
  expect(pendingNewSchoolYearStart(true, today, holidays, years)).toBeNull();
});

test('Christmas of the start year counts as past from 24 December on', () => {
  expect(isPastChristmasOfStartYear(year.startDate, new Date(2026, 11, 23, 23).getTime())).toBe(
    false,
  );
  expect(isPastChristmasOfStartYear(year.startDate, new Date(2026, 11, 24).getTime())).toBe(true);
});

test('a missing school is taken from the settings, but null remains null', () => {
  const settings: AppSettings = {
    ...DEFAULT_SETTINGS,
    id: 'app',
    mySchoolId: 'school',
    schoolType: 'G',
    region,
  };
  expect(normalizeSchoolYear(year, settings)).toEqual({
    ...year,
    updatedAt: 5,
    cohort: '2026/27',
    archived: false,
    schoolId: 'school',
    schoolType: 'G',
    region,
  });
  const withoutSchool = { ...year, schoolId: null, schoolType: null, region: null };
  expect(normalizeSchoolYear(withoutSchool, settings)).toMatchObject(withoutSchool);
  // A pupil who was asked for the state later.
  const withoutState: SchoolYear = { ...year, region: { country: 'DE' } };
  expect(normalizeSchoolYear(withoutState, settings).region).toEqual(region);
  expect(normalizeSchoolYear(withoutState).region).toEqual({ country: 'DE' });
});

test('yearsStartingIn puts the latest change first', () => {
  const years = [
    { ...year, id: 'old', updatedAt: 1 },
    { ...year, id: 'new', updatedAt: 2 },
    { ...year, id: 'other', startDate: new Date(2025, 11, 31).getTime() },
  ];
  expect(yearsStartingIn(years, 2026).map(({ id }) => id)).toEqual(['new', 'old']);
});
