import { expect, test } from 'vitest';
import { buildHoliday, buildFocusSession as session } from '#/testing/buildRecords.ts';
import { dayKeyToMs as day } from '../base/dates.ts';
import { recentWeeksHeatmap } from './heatmap.ts';
import { type HeatmapRangeInput, schoolYearHeatmapRange } from './heatmapRange.ts';
import { studyDayKey } from './studyPeriods.ts';

test('the level of a day depends on its minutes; card reviews alone give level 1', () => {
  const sessions = [
    session(day('2026-10-19'), 0),
    session(day('2026-10-20'), 14.99),
    session(day('2026-10-21'), 15),
    session(day('2026-10-25'), 20),
    session(day('2026-10-25') + 1, 20),
  ];
  const reviews = [day('2026-10-22') + 5, day('2026-10-22') + 9];
  const cells = recentWeeksHeatmap(sessions, reviews, 20, day('2026-10-27'));
  expect(cells).toHaveLength(140);
  expect(cells.slice(-14, -7).map(({ level }) => level)).toEqual([0, 1, 2, 1, 0, 0, 3]);
  expect(cells.findIndex(({ isToday }) => isToday)).toBe(134);
});

const startDate = day('2026-09-01');
const holidays = [
  buildHoliday('Sommerferien', '2026-07-30', '2026-09-11'),
  buildHoliday('Sommerferien', '2027-08-02', '2027-09-13'),
  buildHoliday('Sommerferien', '2028-07-31', '2028-09-11'),
];

test.each<[rule: string, input: Partial<HeatmapRangeInput>, startFirstDayEnd: string]>([
  ['begins with the first school week', {}, '2026-09-14 2026-09-14 2027-08-01'],
  [
    'begins in August in a state where school begins in August',
    { holidays: [buildHoliday('Sommerferien', '2026-07-09', '2026-08-19')] },
    '2026-08-17 2026-08-20 2027-08-22',
  ],
  [
    'begins with a later start that the pupil has set',
    { holidays: holidays.slice(0, 1), schoolYear: { startDate: day('2026-10-05') } },
    '2026-10-05 2026-10-05 2027-10-10',
  ],
  [
    'study time in the summer holidays is included, earlier study time is not',
    { activityTimes: [day('2026-09-09'), day('2026-07-29')] },
    '2026-09-07 2026-09-14 2027-08-01',
  ],
  [
    'an upper-school year covers two years, even if its end date is that of the first',
    { schoolYear: { startDate, endDate: day('2027-07-31'), oberstufe: true } },
    '2026-09-14 2026-09-14 2028-07-30',
  ],
  [
    'without known holidays, study time up to 75 days before the start is included',
    { holidays: [], activityTimes: [day('2026-06-18'), day('2026-06-10')] },
    '2026-06-15 2026-09-01 2027-09-05',
  ],
  [
    'the range of a year that is over extends to the current week',
    { now: day('2027-10-05') },
    '2026-09-14 2026-09-14 2027-10-10',
  ],
])('range: %s', (_rule, input, expected) => {
  const { start, rawStart, end } = schoolYearHeatmapRange({
    schoolYear: { startDate },
    activityTimes: [],
    holidays,
    now: day('2026-10-27'),
    ...input,
  });
  expect([start, rawStart, end].map(studyDayKey).join(' ')).toBe(expected);
});
