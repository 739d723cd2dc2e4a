import type { Grade, Term } from '#/data/model/records.ts';
import type { AbiturInput } from './abiturInput.ts';
import type { AbiturResult } from './abiturResult.ts';
import { isEmptySlot } from './block2.ts';
import type { AbiturCalculator } from './calculators.ts';
import { upperSchoolSubjects } from './halfYearResults.ts';
import { MIN_BLOCK_I, MIN_BLOCK_II } from './ruleSets.ts';

const TERMS: Term[] = [1, 2, 3, 4];

/** The result when every half-year that is still open ends with the same points. */
export type YearEnd = (points: number) => AbiturResult;

export function yearEndOf(
  calculator: AbiturCalculator,
  input: AbiturInput,
  { hjl }: AbiturResult,
): YearEnd {
  const done = Map.groupBy(hjl, ({ subjectId }) => subjectId);
  const open = upperSchoolSubjects(input.subjects).flatMap(({ id: subjectId }) =>
    TERMS.filter((open) => !done.get(subjectId)?.some(({ term }) => term === open)).map(
      (term): Grade => ({ id: '', subjectId, term, value: 0, kind: 'muendlich', date: 0 }),
    ),
  );
  return (points) => {
    const added = open.map((grade) => ({ ...grade, value: points }));
    return calculator.compute({ ...input, allYearGrades: [...input.allYearGrades, ...added] });
  };
}

/** Whatever the open half-years bring, the least that passes Block II is enough. */
export function isSafeTarget(targetPoints: number, yearEnd: YearEnd): boolean {
  const { blockI, autoStruckKeys, examDetails } = yearEnd(0);
  // All results of an exam subject count, so one that is chosen later can push out better ones.
  if (autoStruckKeys.size > 0 && examDetails.some(isEmptySlot)) return false;
  return blockI >= MIN_BLOCK_I && blockI + MIN_BLOCK_II >= targetPoints;
}

/**
 * How far a pupil ahead of the target may slacken. Weak results of the exam subjects push out better
 * ones, so this can be more than `need`, but not more than the average so far.
 */
export function holdingAverage(
  need: number,
  targetPoints: number,
  { hjlSchnitt, blockII, openExamUnits }: AbiturResult,
  yearEnd: YearEnd,
): number {
  const average = hjlSchnitt ?? 0;
  const reachesTarget = (points: number) => {
    const { blockI, openCourses } = yearEnd(points);
    // With too few subjects entered, the engine cannot tell.
    return openCourses > 0 || blockI + blockII + points * openExamUnits >= targetPoints;
  };
  let holding = need;
  while (holding < average && !reachesTarget(Math.ceil(holding)))
    holding = Math.min(average, Math.ceil(holding) + 1);
  return holding;
}
