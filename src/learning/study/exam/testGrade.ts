import type { ReviewOutcome } from '#/data/decks/leitner.ts';
import { pointsToGradeMark } from '#/data/subjects/gradeDisplay.ts';

/** The percentages from which a written Abitur exam earns 1, 2, … 15 points. */
const POINT_LIMITS = [20, 27, 33, 40, 45, 50, 55, 60, 65, 70, 75, 80, 85, 90, 95];

/** The share of answers that are not wrong, from 0 to 1. */
export function rightShare(outcomes: ReviewOutcome[]): number {
  return outcomes.filter((outcome) => outcome !== 'wrong').length / outcomes.length;
}

/** A school grade such as "2+". */
export function testGrade(percent: number): string {
  return pointsToGradeMark(POINT_LIMITS.filter((limit) => percent >= limit).length);
}
