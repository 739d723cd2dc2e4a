import { expect, test } from 'vitest';
import { buildSubject, buildFocusSession as session } from '#/testing/buildRecords.ts';
import { rankEntries } from './leaderboard.ts';
import { clampMinutes, fewerMinutes, moreMinutes } from './sessionMinutes.ts';
import { subjectStudyTotals, weekTrendPercent } from './subjectStudyTotals.ts';

test.each([
  [0, 0, 0],
  [0, 25, 100],
  [60, 45, -25],
])('a change of study time from %i to %i is a trend of %i percent', (prevWeek, week, percent) => {
  expect(weekTrendPercent({ week, prevWeek })).toBe(percent);
});

test('the total includes the time of deleted subjects, but not of sessions without a subject', () => {
  const subjects = [buildSubject({ id: 'maths' }), buildSubject({ id: 'art' })];
  const sessions = ['maths', 'art', 'art', 'deleted', undefined].map((subjectId) =>
    session(5, 1, { subjectId }),
  );
  const { rows, totalMs } = subjectStudyTotals(sessions, subjects, 5);
  expect(rows.map(({ subject }) => subject.id)).toEqual(['art', 'maths']);
  expect(totalMs).toBe(4 * 60_000);
});

test('a session of 23 minutes is changed in steps of five and never becomes longer', () => {
  expect([23, 20, 5, 3].map(fewerMinutes)).toEqual([20, 15, null, null]);
  expect([1, 15, 20].map((minutes) => moreMinutes(minutes, 23))).toEqual([5, 20, null]);
  expect([Number.NaN, 0, 7.6, 99].map((minutes) => clampMinutes(minutes, 23))).toEqual([
    1, 1, 8, 23,
  ]);
});

const entry = (userId: string, totalMs: number) => ({
  userId,
  totalMs,
  displayName: '',
  weekStart: 0,
  streak: 0,
});

test.each([
  ['the total on the device is larger', [entry('me', 1), entry('mia', 3)], 'me 5, mia 3'],
  ['the published total is larger', [entry('mia', 7), entry('me', 9)], 'me 9, mia 7'],
  ['an unpublished total ranks behind a friend’s equal one', [entry('mia', 5)], 'mia 5, me 5'],
])('the pupil’s rank: %s', (_rule, fetched, ranking) => {
  const rows = rankEntries(fetched, entry('me', 5));
  expect(rows.map(({ userId, totalMs }) => `${userId} ${totalMs}`).join(', ')).toBe(ranking);
});
