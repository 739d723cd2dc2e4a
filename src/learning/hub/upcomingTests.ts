import { relativeDayText } from '#/data/base/dates.ts';
import type { FocusSession, Grade } from '#/data/model/records.ts';
import { readyPercent } from '../focus/checklistProgress.ts';
import { focusGoalProgress, testFocusGoal } from '../goals/focusGoals.ts';

/** From this local midnight on, the nearest first. */
export function upcomingTests(grades: Grade[], today: number): Grade[] {
  return grades
    .filter(({ isPending, date }) => isPending && date >= today)
    .sort((a, b) => a.date - b.date);
}

/** In percent: by the checklist, else by the study-time goal; null without both. */
export function testReadiness(test: Grade, sessions: FocusSession[]): number | null {
  if (test.studyChecklist?.length) return readyPercent(test.studyChecklist);
  const goal = testFocusGoal(test);
  return goal && focusGoalProgress(sessions, goal).barPct;
}

export function dueDaysLabel(days: number): string {
  return days < 0 ? 'überfällig' : relativeDayText(days);
}
