import { expect, test } from 'vitest';
import { buildGrade, buildSubject, buildFocusSession as session } from '#/testing/buildRecords.ts';
import {
  focusGoalProgress,
  goalDayBars,
  newFocusGoal,
  subjectFocusGoal,
  testFocusGoal,
} from './focusGoals.ts';

/** A time in October 2026; the clocks go back on the 25th. */
const at = (day: number, hour = 0) => new Date(2026, 9, day, hour).getTime();

test.each([
  ['only today for a test tomorrow', at(25), 1],
  ['the six days before a test in six days', at(30), 6],
  ['today and a week more for a test that is already today', at(24), 8],
])('days of a new goal: %s', (_rule, date, daysLeft) => {
  const goal = testFocusGoal(buildGrade({ date, ...newFocusGoal(at(24), date) }));
  expect(goal && focusGoalProgress([], goal, at(24)).daysLeft).toBe(daysLeft);
});

test('progress only includes sessions since the goal was set, the day bars also earlier ones', () => {
  const goal = subjectFocusGoal(buildSubject({ id: 'maths', ...newFocusGoal(at(20, 12)) }));
  if (!goal) throw new Error('no goal');
  const sessions = [
    session(at(20, 9), 40, { subjectId: 'maths' }),
    session(at(21, 9), 60, { subjectId: 'maths', gradeId: 'test' }),
    session(at(21, 11), 500),
  ];
  expect(focusGoalProgress(sessions, goal, at(22))).toMatchObject({
    barPct: 20,
    perDayMs: 40 * 60_000,
  });
  expect(goalDayBars(sessions, goal, at(22)).map(({ min }) => min)).toEqual([
    0, 0, 0, 0, 40, 60, 0,
  ]);
});

test.each([
  [
    'a subject: from the day after its deadline',
    subjectFocusGoal(buildSubject(newFocusGoal(at(20)))),
    28,
  ],
  [
    'a test: from the day of the test',
    testFocusGoal(buildGrade({ date: at(25), ...newFocusGoal(at(20), at(25)) })),
    25,
  ],
])('when the goal is overdue for %s', (_rule, goal, day) => {
  const daysLeft = [day - 1, day].map((today) => goal && focusGoalProgress([], goal, at(today)));
  expect(daysLeft).toMatchObject([{ daysLeft: 1 }, { overdue: true, daysLeft: 0 }]);
});

test('a subject with goal minutes but no deadline has no goal', () => {
  expect(subjectFocusGoal(buildSubject({ focusGoalMinutes: 60 }))).toBeNull();
});
