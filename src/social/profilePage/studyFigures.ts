/*
 * Computes the figures of a profile from one total per day. Days are handled as calendar keys and
 * not as spans of 24 hours, so a clock change moves nothing into a neighbouring day.
 */
import { addDays, dayKeyToMs, isoLocal, MINUTE_MS, startOfWeek } from '#/data/base/dates.ts';
import type { StudyStreak } from '#/data/hooks/useStudyStreak.ts';
import { currentStudyStreak, longestStudyStreak } from '#/data/study/streaks.ts';
import { type DailyTotal, studiedMinutes } from '#/data/study/studyTotals.ts';

export interface StudyFigures {
  hasData: boolean;
  /** Monday first. */
  weekMinutes: number[];
  weekTotalMin: number;
  /** Per day, from Monday to today. */
  weekAverageMin: number;
  /** Per day, over today and the 29 days before it. */
  averageMin: number;
  streak: number;
  longestStreak: number;
}

/** How many past days of study times a profile reads. A friend's streak cannot be longer. */
export const PROFILE_STATS_DAYS = 366;
const AVERAGE_DAYS = 30;

export function studyFigures(totals: DailyTotal[], today: Date, own?: StudyStreak): StudyFigures {
  const weekMinutes = weekMinutesFromDailyTotals(totals, isoLocal(startOfWeek(today)));
  const weekTotalMin = sum(weekMinutes);
  // Today is one of the 30 days, hence 29 back. Keys such as 2026-09-29 sort by date, so comparing
  // them as text is enough.
  const firstKey = isoLocal(addDays(today, 1 - AVERAGE_DAYS));
  const recentMs = totals.filter(({ dayKey }) => dayKey >= firstKey).map(({ totalMs }) => totalMs);
  // The streak functions expect sessions, so each day becomes one at local noon, far from both
  // midnights.
  const sessions = totals.map(({ dayKey, totalMs }) => ({
    startedAt: new Date(dayKeyToMs(dayKey)).setHours(12),
    focusedMs: totalMs,
  }));
  // The week's average divides by the days so far: 1 on Monday, 7 on Sunday. `??` keeps an own
  // streak of 0.
  return {
    hasData: totals.some(({ totalMs }) => totalMs > 0),
    weekMinutes,
    weekTotalMin,
    weekAverageMin: Math.round(weekTotalMin / (((today.getDay() + 6) % 7) + 1)),
    averageMin: Math.round(sum(recentMs) / MINUTE_MS / AVERAGE_DAYS),
    streak: own?.days ?? currentStudyStreak(sessions, today.getTime()),
    longestStreak: own?.record ?? longestStudyStreak(sessions),
  };
}

function weekMinutesFromDailyTotals(totals: DailyTotal[], mondayKey: string): number[] {
  const monday = new Date(dayKeyToMs(mondayKey));
  return Array.from({ length: 7 }, (_, index) => {
    // Days without a total, including those still to come, count as 0.
    const key = isoLocal(addDays(monday, index));
    return studiedMinutes(totals.find(({ dayKey }) => dayKey === key)?.totalMs ?? 0);
  });
}

function sum(values: number[]): number {
  return values.reduce((total, value) => total + value, 0);
}
