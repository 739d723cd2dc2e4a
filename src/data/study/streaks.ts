import { now } from '../base/clock.ts';
import { addDays, DAY_MS, dayStartMs, distinctDays } from '../base/dates.ts';
import type { FocusSession } from '../model/records.ts';

/** A focus session, or a card review from `cardReviewsAsSessions`. */
export type StudyActivity = Pick<FocusSession, 'startedAt' | 'focusedMs'>;

interface SessionLists {
  focusSessions: FocusSession[];
  allFocusSessions: FocusSession[];
}

/** The sessions of all school years, since a streak continues into the next year. */
export function sessionsOfAllYears(lists: SessionLists): FocusSession[] {
  return lists.allFocusSessions.length > 0 ? lists.allFocusSessions : lists.focusSessions;
}

/** The study days in a row up to today, or up to yesterday if today has none yet. */
export function currentStudyStreak(sessions: StudyActivity[], time = now()): number {
  return streakUpTo(time, studyDays(sessions));
}

export function longestStudyStreak(sessions: StudyActivity[]): number {
  return longestStreak(studyDays(sessions));
}

/**
 * The days on which the pupil studied, as local midnights, oldest first. Card reviews can also be
 * passed as mere times, since there can be thousands of them.
 */
export function studyDays(sessions: StudyActivity[], reviewTimes: number[] = []): number[] {
  const studied = sessions.filter(({ focusedMs }) => focusedMs > 0);
  return distinctDays(studied.map(({ startedAt }) => startedAt).concat(reviewTimes));
}

/** The same as `currentStudyStreak`, but `days` must be the result of `studyDays`. */
export function streakUpTo(time: number, days: number[]): number {
  const studied = new Set(days);
  const today = new Date(dayStartMs(time));
  const lastDay = studied.has(today.getTime()) ? today : addDays(today, -1);
  let streak = 0;
  while (studied.has(addDays(lastDay, -streak).getTime())) streak += 1;
  return streak;
}

export function longestStreak(days: number[]): number {
  let longest = 0;
  let run = 0;
  for (const [index, day] of days.entries()) {
    // Rounded, because the days in which the clocks change have 23 or 25 hours.
    run = Math.round((day - days[index - 1]) / DAY_MS) === 1 ? run + 1 : 1;
    longest = Math.max(longest, run);
  }
  return longest;
}
