import { expect, test } from 'vitest';
import { buildFocusSession as session } from '#/testing/buildRecords.ts';
import { studyPeriodRange } from './studyPeriods.ts';
import {
  dailyStudyTotals,
  studiedTimeText,
  studyPeriodTotals,
  weekGoalBars,
} from './studyTotals.ts';

/** A time in October 2026; the clocks go back on Sunday, the 25th. */
const at = (day: number, hour = 0, minute = 0) => new Date(2026, 9, day, hour, minute).getTime();
const MINUTE = 60_000;

test.each([
  ['today', at(25, 23, 30), '2026-10-25', '2026-10-26'],
  ['week', at(25, 0, 30), '2026-10-19', '2026-10-26'],
  ['month', at(31, 12), '2026-10-01', '2026-11-01'],
  ['year', new Date(2026, 7, 31).getTime(), '2025-09-01', '2026-09-01'],
  ['year', new Date(2026, 8, 1).getTime(), '2026-09-01', '2026-09-02'],
] as const)('the range of %s includes today', (period, time, startKey, endKey) => {
  expect(studyPeriodRange(period, time)).toEqual({ startKey, endKey });
});

test('a session belongs to the day and the week in which it began', () => {
  const sessions = [
    session(at(27, 9), 20),
    session(at(27, 8), 5),
    session(at(26, 9), 0),
    session(at(25, 23, 50), 60),
    session(at(19, 0, 10), 10),
    session(at(18, 23), 7),
  ];
  expect(studyPeriodTotals(sessions, at(26), at(27))).toEqual({
    today: 25 * MINUTE,
    week: 25 * MINUTE,
    prevWeek: 70 * MINUTE,
    all: 102 * MINUTE,
  });
  expect(dailyStudyTotals(sessions, at(20))).toEqual([
    { dayKey: '2026-10-27', totalMs: 25 * MINUTE },
    { dayKey: '2026-10-25', totalMs: 60 * MINUTE },
  ]);
});

test('the longest day fills the chart, so a day above the goal moves the goal line down', () => {
  const sessions = [session(at(20, 9), 15), session(at(25, 23, 30), 60), session(at(26), 90)];
  const { days, goalPct, metCount } = weekGoalBars(sessions, at(19), 30 * MINUTE);
  expect(days.map(({ pct }) => pct)).toEqual([0, 25, 0, 0, 0, 0, 100]);
  expect([days[6].label, goalPct, metCount]).toEqual(['So', 50, 1]);
});

test.each([
  [0, '0 min'],
  [17_000, '1 min'],
  [89_000, '1 min'],
])('a total of %i ms reads %s', (focusedMs, text) => {
  expect(studiedTimeText(focusedMs)).toBe(text);
});
