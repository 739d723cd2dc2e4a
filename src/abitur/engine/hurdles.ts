import type { Subject } from '#/data/model/records.ts';
import { missedBavarianConditions } from './bavarianConditions.ts';
import type { BlockIIResult } from './block2.ts';
import type { HalfYearResult } from './halfYearResults.ts';
import { countDeficits, hasZeroResult } from './points.ts';
import { MIN_BLOCK_I, MIN_BLOCK_II } from './ruleSets.ts';
import type { AbiturRuleSet } from './ruleSetTypes.ts';
import { type Aufgabenfeld, checkDreiFelder, checkKernfach } from './subjectClasses.ts';

export interface HurdleCounts {
  /** Of the exams that the hurdles are about. */
  examCount: number;
  defiziteBlockI: number;
  defiziteLK: number;
  /** 0 means no limit. */
  maxDefiziteLK: number;
  /** Otherwise, too many of them only cause a warning. */
  lkDeficitsFail: boolean;
  defiziteGK: number;
  maxDefiziteGK: number;
  defiziteBlockII: number;
  passedExamsCount: number;
  minPassedExamsCount: number;
  /** Also true if no exam is in an advanced course, or if the state does not require it. */
  hasWrittenMajorPassed: boolean;
  hasZeroPointsBlockI: boolean;
  /** A course of 0 points that does not count fails the Abitur all the same. */
  hasFailingZeroOutside: boolean;
  /** Only in states where it fails the Abitur. */
  hasZeroPointsBlockII: boolean;
  /** Further conditions of the state, as German texts. */
  missedConditions: string[];
  dreiFelderValid: boolean;
  missingFields: Aufgabenfeld[];
  kernfachValid: boolean;
  kernfachCount: number;
}

export interface HurdleFigures extends HurdleCounts {
  maxDefiziteBlockI: number;
  prognoseBlockI: number;
  prognoseBlockII: number;
}

/** A hurdle that the pupil is told about when the prognosis misses it. */
export type Hurdle =
  | 'blockI'
  | 'blockII'
  | 'deficits'
  | 'advancedDeficits'
  | 'basicDeficits'
  | 'zeroCourse'
  | 'zeroOutside'
  | 'passedExams'
  | 'advancedExam'
  | 'zeroExam';

export function hurdleCounts(
  { hjl, eingebracht: counted }: Record<'hjl' | 'eingebracht', HalfYearResult[]>,
  { examDetails, bllExamDetail }: BlockIIResult,
  examSubjects: Subject[],
  { block1, block2, conditions }: AbiturRuleSet,
): HurdleCounts {
  // An achievement that replaces an exam has to meet the hurdles like the exam.
  const replacesExam = bllExamDetail && examDetails.length < block2.examCount;
  const exams = replacesExam ? [...examDetails, bllExamDetail] : examDetails;
  const defiziteBlockI = countDeficits(counted);
  const defiziteLK = countDeficits(counted.filter(({ isLeistungsfach }) => isLeistungsfach));
  const hasZeroPointsBlockI = hasZeroResult(counted);
  const advancedExams = exams.filter(({ isLeistungsfach }) => isLeistungsfach);
  const fields = checkDreiFelder(examSubjects);
  const core = checkKernfach(examSubjects);
  return {
    examCount: exams.length,
    defiziteBlockI,
    defiziteLK,
    maxDefiziteLK: block1.maxDeficitsLK,
    lkDeficitsFail: block1.lkDeficitsFail ?? false,
    defiziteGK: defiziteBlockI - defiziteLK,
    maxDefiziteGK: block1.maxDeficitsGK ?? Infinity,
    defiziteBlockII: countDeficits(exams),
    passedExamsCount: exams.filter(({ isPassed }) => isPassed).length,
    minPassedExamsCount: block2.minExamsAbove5Points,
    hasWrittenMajorPassed:
      advancedExams.filter(({ isPassed }) => isPassed).length >=
      Math.min(block2.minLKAbove5Points, advancedExams.length),
    hasZeroPointsBlockI,
    hasFailingZeroOutside:
      block1.everyZeroFails === true && !hasZeroPointsBlockI && hasZeroResult(hjl),
    hasZeroPointsBlockII:
      !block2.allowsZeroExam && exams.some(({ hasZeroPoints }) => hasZeroPoints),
    missedConditions:
      conditions === 'bayern' ? missedBavarianConditions(exams, examSubjects, hjl) : [],
    dreiFelderValid: fields.valid,
    missingFields: fields.missingFields,
    kernfachValid: core.valid,
    kernfachCount: core.kernfachCount,
  };
}

/** In the order in which the screens list them. */
export function missedHurdles(figures: HurdleFigures): Hurdle[] {
  const checks: [Hurdle, isMissed: boolean][] = [
    ['blockI', figures.prognoseBlockI < MIN_BLOCK_I],
    ['blockII', figures.prognoseBlockII < MIN_BLOCK_II],
    ['deficits', figures.defiziteBlockI > figures.maxDefiziteBlockI],
    ['advancedDeficits', figures.maxDefiziteLK > 0 && figures.defiziteLK > figures.maxDefiziteLK],
    ['basicDeficits', figures.defiziteGK > figures.maxDefiziteGK],
    ['zeroCourse', figures.hasZeroPointsBlockI],
    ['zeroOutside', figures.hasFailingZeroOutside],
    ['passedExams', figures.passedExamsCount < figures.minPassedExamsCount],
    ['advancedExam', !figures.hasWrittenMajorPassed],
    ['zeroExam', figures.hasZeroPointsBlockII],
  ];
  return checks.filter(([, isMissed]) => isMissed).map(([hurdle]) => hurdle);
}

export function passesHurdles(figures: HurdleFigures): boolean {
  const isOnlyWarning = (hurdle: Hurdle) =>
    hurdle === 'advancedDeficits' && !figures.lkDeficitsFail;
  return figures.missedConditions.length === 0 && missedHurdles(figures).every(isOnlyWarning);
}
