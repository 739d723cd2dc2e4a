import { now } from '../base/clock.ts';
import {
  dayStartMs,
  dayStartPlus,
  formatDurationMs,
  MINUTE_MS,
  WEEKDAY_SHORT,
} from '../base/dates.ts';
import type { StudyActivity } from './streaks.ts';
import { schoolYearStartMs, studyDayKey } from './studyPeriods.ts';

export interface DailyTotal {
  /** YYYY-MM-DD. */
  dayKey: string;
  totalMs: number;
}

/** All in ms. */
export interface StudyPeriodTotals {
  today: number;
  week: number;
  prevWeek: number;
  all: number;
}

interface StudyDay {
  /** Local midnight. */
  dayStart: number;
  /** "Mo" to "So". */
  label: string;
  ms: number;
}

export interface WeekGoalBars {
  /** `pct` is the bar's height in percent of the longest day or, if higher, of the goal. */
  days: (StudyDay & { pct: number; met: boolean })[];
  goalPct: number;
  metCount: number;
}

/** Rounded to whole minutes; any study time gives at least 1. */
export function studiedMinutes(focusedMs: number): number {
  return focusedMs > 0 ? Math.max(1, Math.round(focusedMs / MINUTE_MS)) : 0;
}

export function studiedTimeText(focusedMs: number): string {
  return formatDurationMs(studiedMinutes(focusedMs) * MINUTE_MS);
}

/**
 * Focused ms by local midnight, in the order of the list. A session belongs to the day it began.
 */
export function focusedMsByDay(sessions: StudyActivity[], from: number): Map<number, number> {
  const byDay = new Map<number, number>();
  for (const { startedAt, focusedMs } of sessions) {
    if (focusedMs <= 0 || startedAt < from) continue;
    const day = dayStartMs(startedAt);
    byDay.set(day, (byDay.get(day) ?? 0) + focusedMs);
  }
  return byDay;
}

export function focusedMsSince(sessions: StudyActivity[], since: number): number {
  return sessions.reduce(
    (sum, { startedAt, focusedMs }) => (startedAt >= since ? sum + focusedMs : sum),
    0,
  );
}

export function dailyStudyTotals(
  sessions: StudyActivity[],
  from = schoolYearStartMs(now()),
): DailyTotal[] {
  return [...focusedMsByDay(sessions, from)].map(([day, totalMs]) => ({
    dayKey: studyDayKey(day),
    totalMs,
  }));
}

export function studyPeriodTotals(
  sessions: StudyActivity[],
  weekStart: number,
  todayStart: number,
): StudyPeriodTotals {
  const week = focusedMsSince(sessions, weekStart);
  return {
    today: focusedMsSince(sessions, todayStart),
    week,
    prevWeek: focusedMsSince(sessions, dayStartPlus(weekStart, -7)) - week,
    all: focusedMsSince(sessions, Number.NEGATIVE_INFINITY),
  };
}

/** The seven days from a local midnight on. */
export function sevenStudyDays(sessions: StudyActivity[], firstDay: number): StudyDay[] {
  const byDay = focusedMsByDay(sessions, firstDay);
  return Array.from({ length: 7 }, (_, index) => {
    const dayStart = dayStartPlus(firstDay, index);
    const label = WEEKDAY_SHORT[new Date(dayStart).getDay()];
    return { dayStart, label, ms: byDay.get(dayStart) ?? 0 };
  });
}

export function weekGoalBars(
  sessions: StudyActivity[],
  weekStart: number,
  goalMs: number,
): WeekGoalBars {
  const week = sevenStudyDays(sessions, weekStart);
  const scale = Math.max(1, goalMs, ...week.map(({ ms }) => ms));
  const days = week.map((day) => ({ ...day, pct: (day.ms / scale) * 100, met: day.ms >= goalMs }));
  return { days, goalPct: (goalMs / scale) * 100, metCount: days.filter(({ met }) => met).length };
}
