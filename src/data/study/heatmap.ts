import { now } from '../base/clock.ts';
import {
  calendarDaysBetween,
  dayStartMs,
  dayStartPlus,
  distinctDays,
  MINUTE_MS,
} from '../base/dates.ts';
import type { StudyActivity } from './streaks.ts';
import { weekStartMonday } from './studyPeriods.ts';
import { focusedMsByDay } from './studyTotals.ts';

export interface HeatmapCell {
  level: 0 | 1 | 2 | 3;
  isToday: boolean;
  /** Local midnight. */
  dayStart: number;
  isSchoolYearStart: boolean;
}

/** One cell for each day from `from` to `to`, both included. */
export function buildStudyHeatmap(
  sessions: StudyActivity[],
  reviewTimes: number[],
  from: number,
  to: number,
  time = now(),
  firstSchoolDay?: number,
): HeatmapCell[] {
  const msByDay = focusedMsByDay(sessions, dayStartMs(from));
  const reviewDays = new Set(distinctDays(reviewTimes));
  const today = dayStartMs(time);
  return Array.from({ length: calendarDaysBetween(to, from) + 1 }, (_, index) => {
    const dayStart = dayStartPlus(from, index);
    return {
      level: activityLevel(msByDay.get(dayStart) ?? 0, reviewDays.has(dayStart)),
      isToday: dayStart === today,
      dayStart,
      isSchoolYearStart: dayStart === firstSchoolDay,
    };
  });
}

/** Whole weeks, Monday first; the last one is the current week. */
export function recentWeeksHeatmap(
  sessions: StudyActivity[],
  reviewTimes: number[],
  weeks: number,
  time: number,
): HeatmapCell[] {
  const monday = weekStartMonday(time);
  const from = dayStartPlus(monday, -7 * (weeks - 1));
  return buildStudyHeatmap(sessions, reviewTimes, from, dayStartPlus(monday, 6), time);
}

function activityLevel(focusedMs: number, hasReview: boolean): HeatmapCell['level'] {
  if (focusedMs >= 40 * MINUTE_MS) return 3;
  if (focusedMs >= 15 * MINUTE_MS) return 2;
  return focusedMs > 0 || hasReview ? 1 : 0;
}
