import { type AbiturSettings, mergeAbiturSettings } from '#/data/model/abiturSettings.ts';
import type { AbiturInput } from './abiturInput.ts';
import { BLOCK_I_UNITS } from './block1.ts';
import { BLL_MULTIPLIER, combinedExamPoints } from './block2.ts';
import { type AbiturCalculator, abiturCalculatorFor } from './calculators.ts';
import { abiturGradeFromPoints, minPointsForGrade, toAbiturGrade } from './gradeTable.ts';
import { type HalfYearResult, halfYearResults } from './halfYearResults.ts';
import {
  byPoints,
  clampPoints,
  MAX_POINTS,
  roundToTenth,
  roundWhole,
  sumOf,
  sumOfPoints,
} from './points.ts';
import {
  MAX_BLOCK_I,
  MAX_BLOCK_II,
  MAX_TOTAL,
  MIN_BLOCK_I,
  MIN_BLOCK_II,
  MIN_TOTAL,
} from './ruleSets.ts';

export interface TargetGradeInput extends AbiturInput {
  targetGrade: number;
  subdivision?: string;
}

export type TargetStatus =
  'safe_haven' | 'failed' | 'impossible' | 'unrealistic' | 'challenging' | 'feasible';

interface StatusLook {
  statusLabel: string;
  statusColor: 'blue' | 'rose' | 'amber' | 'emerald';
}

export interface BlockPlan {
  earnedPoints: number;
  neededPoints: number;
  maxPoints: number;
}

export interface TargetGradePlan extends StatusLook {
  targetGrade: number;
  targetPoints: number;
  currentPoints: number;
  remainingPoints: number;
  status: TargetStatus;
  /** In every open course and exam, 0 to 15. */
  neededAveragePoints: number;
  neededGradeLabel: string;
  /** Of all half-year results. */
  currentAveragePoints: number | null;
  deltaPoints: number | null;
  /** With 15 points in all that is open. */
  bestPossiblePoints: number;
  bestPossibleGrade: number;
  block1: BlockPlan & { openCourses: number; neededCourseAverage: number };
  block2: BlockPlan & { numExams: number; examMultiplier: number; neededExamAverage: number };
}

/** A unit is one course, or one multiplier step of an exam. */
interface BlockStanding {
  earnedPoints: number;
  maxPoints: number;
  openUnits: number;
}

/** The way from where the pupil stands to the target. */
interface Distance {
  courses: BlockStanding;
  targetPoints: number;
  remainingPoints: number;
  openUnits: number;
  bestPossiblePoints: number;
  /** Per open unit; above 15 when the target is out of reach. */
  need: number;
  currentAverage: number | null;
}

const STATUS_LOOKS: Record<TargetStatus, StatusLook> = {
  safe_haven: { statusLabel: 'Gesichert', statusColor: 'blue' },
  failed: { statusLabel: 'Gefährdet', statusColor: 'rose' },
  impossible: { statusLabel: 'Nicht erreichbar', statusColor: 'rose' },
  unrealistic: { statusLabel: 'Sehr schwer', statusColor: 'amber' },
  challenging: { statusLabel: 'Steigerung nötig', statusColor: 'amber' },
  feasible: { statusLabel: 'Machbar', statusColor: 'emerald' },
};

const GRADE_LABELS: [from: number, label: string][] = [
  [14.5, 'Note 1+ (sehr gut)'],
  [13.5, 'Note 1 (sehr gut)'],
  [12.5, 'Note 1- (sehr gut)'],
  [11.5, 'Note 2+ (gut)'],
  [10.5, 'Note 2 (gut)'],
  [9.5, 'Note 2- (gut)'],
  [8.5, 'Note 3+ (befriedigend)'],
  [7.5, 'Note 3 (befriedigend)'],
  [6.5, 'Note 3- (befriedigend)'],
  [5.5, 'Note 4+ (ausreichend)'],
  [4.5, 'Note 4 (ausreichend)'],
];

/** A quick estimate over the plain half-year results; it does not run the selection of Block I. */
export function planTargetGrade(input: TargetGradeInput): TargetGradePlan {
  const calculator = abiturCalculatorFor(input.subdivision);
  const results = halfYearResults(input.subjects, input.allYearGrades, input.config);
  const courses = courseStanding(results, calculator);
  const exams = examStanding(mergeAbiturSettings(input.abitur, {}), calculator);
  const distance = distanceTo(input.targetGrade, courses, exams, results);

  const { currentAverage } = distance;
  const status = targetStatus(distance);
  const average = clampPoints(distance.need);
  return {
    ...STATUS_LOOKS[status],
    status,
    targetGrade: toAbiturGrade(input.targetGrade),
    targetPoints: distance.targetPoints,
    currentPoints: courses.earnedPoints + exams.earnedPoints,
    remainingPoints: distance.remainingPoints,
    neededAveragePoints: average,
    neededGradeLabel: pointsGradeLabel(average),
    currentAveragePoints: currentAverage,
    deltaPoints: currentAverage === null ? null : roundToTenth(average - currentAverage),
    bestPossiblePoints: distance.bestPossiblePoints,
    bestPossibleGrade: abiturGradeFromPoints(distance.bestPossiblePoints),
    block1: {
      ...blockPlan(courses, distance),
      openCourses: courses.openUnits,
      neededCourseAverage: average,
    },
    block2: {
      ...blockPlan(exams, distance),
      numExams: calculator.numExams,
      examMultiplier: exams.multiplier,
      neededExamAverage: average,
    },
  };
}

export function pointsGradeLabel(average: number): string {
  const points = roundToTenth(average);
  return GRADE_LABELS.find(([from]) => points >= from)?.[1] ?? 'Unterkurs (< 5 P)';
}

function courseStanding(results: HalfYearResult[], calculator: AbiturCalculator): BlockStanding {
  const best = byPoints(results).slice(0, calculator.maxEingebracht);
  const scaled =
    best.length > 0 ? roundWhole((sumOfPoints(best) / best.length) * BLOCK_I_UNITS) : 0;
  const earned = calculator.stateId === 'bayern' ? sumOfPoints(results) : scaled;
  return {
    earnedPoints: Math.min(MAX_BLOCK_I, earned),
    maxPoints: MAX_BLOCK_I,
    openUnits: calculator.maxEingebracht - best.length,
  };
}

/** An exam with only its additional oral result is still open. */
function examStanding(abitur: AbiturSettings, { numExams, examMultiplier }: AbiturCalculator) {
  const { examPoints, examOralPoints, bllEnabled, bllPoints = 0 } = abitur;
  const multiplier = bllEnabled ? BLL_MULTIPLIER : examMultiplier;
  const doneIds = abitur.examSubjectIds
    .slice(0, numExams)
    .filter((id) => typeof examPoints[id] === 'number');
  const ofExams = sumOf(doneIds, (id) => combinedExamPoints(examPoints[id], examOralPoints[id]));
  const ofBll = bllEnabled ? clampPoints(bllPoints) : 0;
  return {
    earnedPoints: Math.min(MAX_BLOCK_II, (ofExams + ofBll) * multiplier),
    maxPoints: MAX_BLOCK_II,
    openUnits: (numExams - doneIds.length) * multiplier,
    multiplier,
  };
}

function distanceTo(
  grade: number,
  courses: BlockStanding,
  exams: BlockStanding,
  results: HalfYearResult[],
): Distance {
  const targetPoints = minPointsForGrade(grade);
  const currentPoints = courses.earnedPoints + exams.earnedPoints;
  const remainingPoints = Math.max(0, targetPoints - currentPoints);
  const openUnits = courses.openUnits + exams.openUnits;
  return {
    courses,
    targetPoints,
    remainingPoints,
    openUnits,
    bestPossiblePoints: Math.min(MAX_TOTAL, currentPoints + MAX_POINTS * openUnits),
    need: openUnits > 0 ? roundToTenth(remainingPoints / openUnits) : 0,
    currentAverage: results.length > 0 ? roundToTenth(sumOfPoints(results) / results.length) : null,
  };
}

function targetStatus(distance: Distance): TargetStatus {
  const { courses, need, currentAverage } = distance;
  const hasBlockI = courses.earnedPoints >= MIN_BLOCK_I;
  if (hasBlockI && courses.earnedPoints + MIN_BLOCK_II >= distance.targetPoints)
    return 'safe_haven';
  if (distance.bestPossiblePoints < MIN_TOTAL || (courses.openUnits === 0 && !hasBlockI))
    return 'failed';
  if (distance.remainingPoints > MAX_POINTS * distance.openUnits) return 'impossible';
  if (need > 13) return 'unrealistic';
  return currentAverage !== null && roundToTenth(need - currentAverage) > 2
    ? 'challenging'
    : 'feasible';
}

function blockPlan(
  { earnedPoints, maxPoints, openUnits }: BlockStanding,
  distance: Distance,
): BlockPlan {
  const isOnlyOpenBlock = openUnits > 0 && openUnits === distance.openUnits;
  const share = isOnlyOpenBlock
    ? distance.remainingPoints
    : roundWhole(clampPoints(distance.need) * openUnits);
  return { earnedPoints, maxPoints, neededPoints: Math.min(maxPoints - earnedPoints, share) };
}
