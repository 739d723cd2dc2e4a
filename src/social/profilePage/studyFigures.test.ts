/*
 * Checks the figures shortly after midnight on a Wednesday, three days after the clocks change in
 * Central Europe.
 */
import { expect, test } from 'vitest';
import { studyFigures } from './studyFigures.ts';

test('week, average and streaks are based on calendar days, also when summer time ends', () => {
  const minutesByDay = {
    '09-28': 600,
    '09-29': 30,
    '10-24': 30,
    '10-25': 30,
    '10-26': 90,
    '10-28': 30,
  };
  const totals = Object.entries(minutesByDay).map(([day, minutes]) => ({
    dayKey: `2026-${day}`,
    totalMs: minutes * 60_000,
  }));
  // The 600 minutes of 28 September fall just outside the 30 days: 210 / 30 = 7. The week gives
  // 120 / 3 = 40.
  expect(studyFigures(totals, new Date(2026, 9, 28, 0, 30))).toEqual({
    hasData: true,
    weekMinutes: [90, 0, 30, 0, 0, 0, 0],
    weekTotalMin: 120,
    weekAverageMin: 40,
    averageMin: 7,
    streak: 1,
    longestStreak: 3,
  });
});
