import { halfYearKey } from '#/data/model/abiturSettings.ts';
import type { Subject } from '#/data/model/records.ts';
import { upperSchoolSpecialCategory } from '#/data/subjects/subjectNames.ts';
import { type BringInGap, mandatoryBringInPicks } from './bringIn.ts';
import { advancedCourses, HALF_YEARS_PER_SUBJECT, type HalfYearResult } from './halfYearResults.ts';
import { nrwBringIn } from './nrwBringIn.ts';
import { byPoints, countDeficits, MAX_POINTS, roundWhole, sumOf, sumOfPoints } from './points.ts';
import { MAX_BLOCK_I } from './ruleSets.ts';
import type { AbiturRuleSet, BlockIRules, RequiredGroup } from './ruleSetTypes.ts';

/** One more point in every result gives 40 more in Block I. */
export const BLOCK_I_UNITS = MAX_BLOCK_I / MAX_POINTS;

interface BlockIAttempt {
  eingebracht: HalfYearResult[];
  /** The sum of points × weight. */
  rawPoints: number;
  /** 0 to 600 */
  normedPoints: number;
  divisor: number;
  /** The part of the divisor that belongs to results that are still missing. */
  missingWeights: number;
  /** How many results count. `eingebracht` has fewer until there are enough. */
  bestK: number;
  /** How many weak results `bestK` results may include. */
  maxDefiziteBlockI: number;
}

export interface BlockISelection extends BlockIAttempt {
  eingebrachtKeys: Set<string>;
  /** Results that must count. If there are more of them than `bestK`, the weakest don't count. */
  pflichtKeys: Set<string>;
  einbringungsLuecken: BringInGap[];
  einbringungsPflicht: Map<string, RequiredGroup>;
}

/** The subjects whose results count twice. */
export function doubledSubjects(
  advanced: Subject[],
  results: HalfYearResult[],
  examSubjectIds: string[],
  { doubled }: BlockIRules,
): string[] {
  const pointsOf = ({ id }: Subject) =>
    sumOfPoints(results.filter(({ subjectId }) => subjectId === id));
  const bestFirst = byPoints(
    advanced.map((subject) => ({ id: subject.id, points: pointsOf(subject) })),
  ).map(({ id }) => id);
  const examsFirst = examSubjectIds.filter((id) => bestFirst.includes(id));
  switch (doubled) {
    case 'first two':
      return [...new Set([...examsFirst, ...bestFirst])].slice(0, 2);
    case 'best two':
      return bestFirst.slice(0, 2);
    case 'all':
      return bestFirst;
    case 'none':
      return [];
  }
}

/** Selects the mandatory results, then the best others: as many as give the most points. */
export function selectBlockI(
  results: HalfYearResult[],
  examSubjectIds: string[],
  fullSubjectIds: string[],
  struckKeys: Set<string>,
  ruleSet: AbiturRuleSet,
  upperSchoolSubjects: Subject[],
): BlockISelection {
  const advanced = advancedCourses(upperSchoolSubjects);
  const doubled = new Set(doubledSubjects(advanced, results, examSubjectIds, ruleSet.block1));
  const weighted = results.map((result) => ({
    ...result,
    weight: doubled.has(result.subjectId) ? 2 : 1,
  }));
  const openDoubled =
    doubled.size * HALF_YEARS_PER_SUBJECT - weighted.filter(({ weight }) => weight === 2).length;
  const unstruck = weighted.filter((result) => !struckKeys.has(halfYearKey(result)));
  const seminars = upperSchoolSubjects.filter(
    ({ name }) =>
      ruleSet.bringInModel === 'bayern' && upperSchoolSpecialCategory(name) === 'w-seminar',
  );
  const seminarIds = seminars.map(({ id }) => id);
  const completeIds = new Set([
    ...examSubjectIds,
    ...fullSubjectIds,
    ...seminarIds,
    ...advanced.map(({ id }) => id),
  ]);
  const complete = unstruck.filter(({ subjectId }) => completeIds.has(subjectId));
  const picks = mandatoryBringInPicks({
    allHjl: weighted,
    subjects: upperSchoolSubjects,
    bereitsPflicht: keysOf(complete),
    struckKeys,
    rules: ruleSet.mandatoryBringIn,
    required:
      ruleSet.bringInModel === 'nrw'
        ? nrwBringIn(upperSchoolSubjects, unstruck, completeIds)
        : new Set(),
  });

  const picked = unstruck.filter((result) => picks.keys.has(halfYearKey(result)));
  const mandatory = [...complete, ...picked];
  const pflichtKeys = keysOf(mandatory);
  const candidates = byPoints(unstruck.filter((result) => !pflichtKeys.has(halfYearKey(result))));
  const best = bestAttempt(mandatory, candidates, openDoubled, ruleSet);

  return {
    ...best,
    eingebrachtKeys: keysOf(best.eingebracht),
    pflichtKeys,
    einbringungsLuecken: picks.luecken,
    einbringungsPflicht: picks.keys,
  };
}

function keysOf(results: HalfYearResult[]): Set<string> {
  return new Set(results.map(halfYearKey));
}

function bestAttempt(
  mandatory: HalfYearResult[],
  candidates: HalfYearResult[],
  openDoubled: number,
  { block1 }: AbiturRuleSet,
): BlockIAttempt {
  const attemptWith = (count: number) =>
    scale(
      countedResults(mandatory, candidates, count, block1.sportMax),
      count,
      openDoubled,
      block1,
    );

  let best = attemptWith(block1.minCourses);
  for (let count = block1.minCourses + 1; count <= block1.maxCourses; count++) {
    const attempt = attemptWith(count);
    if (isBetter(attempt, best)) best = attempt;
  }
  return best;
}

/** An attempt that keeps the deficit limit wins, then the most points, then the most results. */
function isBetter(attempt: BlockIAttempt, best: BlockIAttempt): boolean {
  if (keepsLimit(attempt) !== keepsLimit(best)) return keepsLimit(attempt);
  const gain = attempt.normedPoints - best.normedPoints;
  return gain > 0 || (gain === 0 && keepsLimit(attempt));
}

function keepsLimit({ eingebracht, maxDefiziteBlockI }: BlockIAttempt): boolean {
  return countDeficits(eingebracht) <= maxDefiziteBlockI;
}

function countedResults(
  mandatory: HalfYearResult[],
  candidates: HalfYearResult[],
  count: number,
  sportMax: number,
): HalfYearResult[] {
  if (mandatory.length > count) {
    return mandatory.toSorted((a, b) => weightedPoints(b) - weightedPoints(a)).slice(0, count);
  }

  const isSport = (result: HalfYearResult) => result.aufgabenfeld === 'sport';
  const sportLeft = Math.max(0, sportMax - mandatory.filter(isSport).length);
  const surplusSport = new Set(candidates.filter(isSport).slice(sportLeft));
  const allowed = candidates.filter((result) => !surplusSport.has(result));
  return [...mandatory, ...allowed].slice(0, count);
}

function scale(
  eingebracht: HalfYearResult[],
  count: number,
  openDoubled: number,
  { voluntaryPaper = 0, maxDeficitsTotal, fewerDeficitsUpTo = 0 }: BlockIRules,
): BlockIAttempt {
  const rawPoints = sumOf(eingebracht, weightedPoints);
  // Results that are still missing count as 0 points.
  const missing = count - eingebracht.length;
  const missingWeights = missing + Math.min(missing, openDoubled);
  const weights = sumOf(eingebracht, ({ weight }) => weight) + missingWeights;
  const divisor = weights / (1 - voluntaryPaper);
  const normedPoints = Math.min(MAX_BLOCK_I, roundWhole((rawPoints / divisor) * BLOCK_I_UNITS));
  const maxDefiziteBlockI = count <= fewerDeficitsUpTo ? maxDeficitsTotal - 1 : maxDeficitsTotal;
  return {
    eingebracht,
    rawPoints,
    normedPoints,
    divisor,
    missingWeights,
    bestK: count,
    maxDefiziteBlockI,
  };
}

function weightedPoints({ points, weight }: HalfYearResult): number {
  return points * weight;
}
