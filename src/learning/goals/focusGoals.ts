import { now } from '#/data/base/clock.ts';
import {
  calendarDaysBetween,
  dayKeyToMs,
  dayStartMs,
  dayStartPlus,
  MINUTE_MS,
} from '#/data/base/dates.ts';
import type { FocusSession, Grade, Subject } from '#/data/model/records.ts';
import { studyDayKey } from '#/data/study/studyPeriods.ts';
import { focusedMsSince, sevenStudyDays, studiedMinutes } from '#/data/study/studyTotals.ts';

export const FOCUS_GOAL_STEP_MINUTES = 30;
const MAX_FOCUS_GOAL_MINUTES = 6000;
const DEFAULT_FOCUS_GOAL_MINUTES = 300;
const DEFAULT_FOCUS_GOAL_DAYS = 7;

/** The fields that subjects and tests have for their goal. */
export type FocusGoal = Pick<Subject, 'focusGoalMinutes' | 'focusDeadline' | 'focusGoalStart'>;

export interface FocusGoalEntry {
  goalMinutes: number;
  /** The last second of a day. */
  deadline: number;
  /** When the last day to learn ends: nobody learns for a test on the day of the test. */
  end: number;
  /** Earlier sessions are not included. */
  start: number;
  match: (session: FocusSession) => boolean;
}

interface FocusGoalProgress {
  doneMs: number;
  goalMs: number;
  remMs: number;
  overdue: boolean;
  /** Includes both today and the last day to learn. */
  daysLeft: number;
  perDayMs: number;
  barPct: number;
}

export const NO_FOCUS_GOAL: FocusGoal = {
  focusGoalMinutes: undefined,
  focusDeadline: undefined,
  focusGoalStart: undefined,
};

export function subjectFocusGoal(subject: Subject): FocusGoalEntry | null {
  return goalEntry(subject, subject.createdAt, ({ subjectId }) => subjectId === subject.id);
}

export function testFocusGoal(test: Grade): FocusGoalEntry | null {
  const goal = goalEntry(test, now(), ({ gradeId }) => gradeId === test.id);
  const testDay = dayStartMs(test.date);
  // A goal that was set later is for the time after the test.
  if (!goal || goal.start >= testDay) return goal;
  return { ...goal, end: Math.min(goal.end, testDay - 1) };
}

/** The goal lasts until the test, or for a week when no test is ahead. */
export function newFocusGoal(time: number, testDate?: number): FocusGoal {
  const isAhead = testDate !== undefined && testDate > time;
  const lastDay = isAhead ? testDate : dayStartPlus(time, DEFAULT_FOCUS_GOAL_DAYS);
  return {
    focusGoalMinutes: DEFAULT_FOCUS_GOAL_MINUTES,
    focusDeadline: endOfDayFromKey(studyDayKey(lastDay)),
    focusGoalStart: time,
  };
}

export function endOfDayFromKey(dayKey: string): number {
  return new Date(dayKeyToMs(dayKey)).setHours(23, 59, 59);
}

export function steppedGoalMinutes(minutes: number, step: number): number {
  return Math.min(MAX_FOCUS_GOAL_MINUTES, Math.max(FOCUS_GOAL_STEP_MINUTES, minutes + step));
}

export function focusGoalProgress(
  sessions: FocusSession[],
  { match, start, goalMinutes, end }: FocusGoalEntry,
  time = now(),
): FocusGoalProgress {
  const doneMs = focusedMsSince(sessions.filter(match), start);
  const goalMs = goalMinutes * MINUTE_MS;
  const remMs = Math.max(0, goalMs - doneMs);
  const overdue = end < time;
  const daysLeft = overdue ? 0 : calendarDaysBetween(end, time) + 1;
  const barPct = goalMs > 0 ? Math.min(100, Math.round((100 * doneMs) / goalMs)) : 0;
  return { doneMs, goalMs, remMs, overdue, daysLeft, perDayMs: remMs / (daysLeft || 1), barPct };
}

/** The study time of the last seven days, today last, even of days before the goal was set. */
export function goalDayBars(sessions: FocusSession[], { match }: FocusGoalEntry, time = now()) {
  const days = sevenStudyDays(sessions.filter(match), dayStartPlus(time, -6));
  const longestMs = Math.max(1, ...days.map(({ ms }) => ms));
  return days.map(({ label, ms }) => ({
    label,
    min: studiedMinutes(ms),
    heightPct: (100 * ms) / longestMs,
  }));
}

function goalEntry(
  { focusGoalMinutes: goalMinutes, focusDeadline: deadline, focusGoalStart }: FocusGoal,
  defaultStart: number,
  match: FocusGoalEntry['match'],
): FocusGoalEntry | null {
  if (typeof goalMinutes !== 'number' || typeof deadline !== 'number') return null;
  return { goalMinutes, deadline, end: deadline, start: focusGoalStart ?? defaultStart, match };
}
