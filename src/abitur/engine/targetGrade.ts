import { withoutFloatError } from '#/data/base/rounding.ts';
import type { RegionalInput } from './abiturInput.ts';
import type { AbiturResult } from './abiturResult.ts';
import { abiturCalculatorFor } from './calculators.ts';
import { abiturGradeFromPoints, minPointsForGrade, toAbiturGrade } from './gradeTable.ts';
import { clampPoints, MAX_POINTS, roundToTenth, roundWhole } from './points.ts';
import { MAX_BLOCK_I, MAX_BLOCK_II, MIN_BLOCK_I, MIN_BLOCK_II } from './ruleSets.ts';
import {
  bestYearEnd,
  canBeAdmitted,
  type Distance,
  isSafeTarget,
  refineAverage,
  yearEndOf,
} from './yearEnd.ts';

interface TargetGradeInput extends RegionalInput {
  targetGrade: number;
}

type TargetStatus =
  | 'reached'
  | 'missed'
  | 'safe_haven'
  | 'failed'
  | 'impossible'
  | 'unrealistic'
  | 'challenging'
  | 'feasible';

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
  /** In every open course and exam, 0 to 15. It is 0 if the Abitur cannot be passed any more. */
  neededAveragePoints: number;
  neededGradeLabel: string;
  /** Of the half-year results that count, as on the Abitur card. */
  currentAveragePoints: number | null;
  deltaPoints: number | null;
  /** The prognosis passes the Abitur and reaches the target. */
  isOnCourse: boolean;
  /** With 15 points in every open course and exam. */
  bestPossiblePoints: number;
  bestPossibleGrade: number;
  block1: BlockPlan & { openCourses: number; neededCourseAverage: number };
  block2: BlockPlan & {
    numExams: number;
    /** A special learning achievement counts, too. */
    hasBll: boolean;
    examMultiplier: number;
    neededExamAverage: number;
  };
}

interface BlockStanding {
  earnedPoints: number;
  /** With fewer points in the block, the Abitur is failed. */
  minPoints: number;
  maxPoints: number;
  /** What one point in every open course or exam adds to the block. */
  openUnits: number;
  /** With 15 points in every open course and exam. */
  bestPoints: number;
}

const STATUS_LOOKS: Record<TargetStatus, StatusLook> = {
  reached: { statusLabel: 'Erreicht', statusColor: 'emerald' },
  missed: { statusLabel: 'Nicht erreicht', statusColor: 'rose' },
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

/** Starts from the points on the Abitur card and weights open courses like the card's prognosis. */
export function planTargetGrade(input: TargetGradeInput): TargetGradePlan {
  const calculator = abiturCalculatorFor(input.subdivision, input.abiturYear);
  const result = calculator.compute(input);
  const yearEnd = yearEndOf(calculator, input, result);
  const courses: BlockStanding = {
    earnedPoints: result.blockI,
    minPoints: MIN_BLOCK_I,
    maxPoints: MAX_BLOCK_I,
    openUnits: result.openCourseUnits,
    // A full block has no open units, but better results can still replace weaker ones in it.
    bestPoints: Math.max(
      bestYearEnd(calculator, input, result),
      roundWhole(result.blockI + MAX_POINTS * result.openCourseUnits),
    ),
  };
  const exams: BlockStanding = {
    earnedPoints: result.blockII,
    minPoints: MIN_BLOCK_II,
    maxPoints: MAX_BLOCK_II,
    openUnits: result.openExamUnits,
    bestPoints: result.blockII + MAX_POINTS * result.openExamUnits,
  };
  const targetPoints = minPointsForGrade(input.targetGrade);
  const distance = distanceTo(targetPoints, courses, exams, result);
  const { remainingPoints, isOnCourse, bestPossiblePoints } = distance;
  if (!result.isFinal) {
    distance.canPass &&= canBeAdmitted(calculator, input, result);
    if (!distance.canPass) distance.neededAverage = 0;
    else if (remainingPoints > 0) distance.neededAverage = refineAverage(distance, result, yearEnd);
  }

  const isSafe = result.prognosePassed && isSafeTarget(targetPoints, result.blockII, yearEnd);
  const status = isSafe && !result.isFinal ? 'safe_haven' : openStatus(distance, result);
  const average = clampPoints(roundToTenth(distance.neededAverage));
  const ofExams = neededPoints(exams, average);
  const leftForCourses = Math.max(remainingPoints - ofExams, MIN_BLOCK_I - result.blockI);
  const ofCourses = Math.max(
    neededPoints(courses, average),
    Math.min(leftForCourses, courses.bestPoints - result.blockI),
  );
  const currentAverage = result.hjlSchnitt === null ? null : roundToTenth(result.hjlSchnitt);
  return {
    ...STATUS_LOOKS[status],
    status,
    targetGrade: toAbiturGrade(input.targetGrade),
    targetPoints,
    currentPoints: result.total,
    remainingPoints,
    neededAveragePoints: average,
    neededGradeLabel: pointsGradeLabel(average),
    currentAveragePoints: currentAverage,
    deltaPoints: currentAverage === null ? null : roundToTenth(average - currentAverage),
    isOnCourse,
    bestPossiblePoints,
    bestPossibleGrade: abiturGradeFromPoints(bestPossiblePoints),
    block1: {
      earnedPoints: courses.earnedPoints,
      neededPoints: ofCourses,
      maxPoints: MAX_BLOCK_I,
      openCourses: result.openCourses,
      neededCourseAverage: average,
    },
    block2: {
      earnedPoints: exams.earnedPoints,
      neededPoints: ofExams,
      maxPoints: MAX_BLOCK_II,
      numExams: result.examDetails.length,
      hasBll: result.bllEnabled,
      examMultiplier: result.examMultiplier,
      neededExamAverage: average,
    },
  };
}

function pointsGradeLabel(average: number): string {
  const points = roundToTenth(average);
  return GRADE_LABELS.find(([from]) => points >= from)?.[1] ?? 'Unterkurs (< 5 P)';
}

function distanceTo(
  targetPoints: number,
  courses: BlockStanding,
  exams: BlockStanding,
  { total, prognosePassed, prognoseTotal }: AbiturResult,
): Distance {
  const remainingPoints = Math.max(0, targetPoints - total);
  const openUnits = courses.openUnits + exams.openUnits;
  return {
    targetPoints,
    remainingPoints,
    isOnCourse: prognosePassed && prognoseTotal >= targetPoints,
    canPass: [courses, exams].every(({ bestPoints, minPoints }) => bestPoints >= minPoints),
    bestPossiblePoints: courses.bestPoints + exams.bestPoints,
    neededAverage: Math.max(
      averageFor(remainingPoints, openUnits),
      ...[courses, exams].map(({ minPoints, earnedPoints, openUnits }) =>
        averageFor(minPoints - earnedPoints, openUnits),
      ),
    ),
  };
}

/** Rounded up, because a tenth less would miss the points. */
function averageFor(points: number, openUnits: number): number {
  if (points <= 0 || openUnits === 0) return 0;
  return Math.ceil(withoutFloatError((points / openUnits) * 10)) / 10;
}

function openStatus(distance: Distance, result: AbiturResult): TargetStatus {
  const { neededAverage, targetPoints, isOnCourse, bestPossiblePoints } = distance;
  if (result.isFinal) return isOnCourse ? 'reached' : 'missed';
  if (!distance.canPass) return 'failed';
  if (bestPossiblePoints < targetPoints) return 'impossible';
  if (isOnCourse) return 'feasible';
  if (neededAverage > 13) return 'unrealistic';
  return result.hjlSchnitt !== null && roundToTenth(neededAverage - result.hjlSchnitt) > 2
    ? 'challenging'
    : 'feasible';
}

function neededPoints({ earnedPoints, maxPoints, openUnits }: BlockStanding, average: number) {
  return Math.min(maxPoints - earnedPoints, roundWhole(average * openUnits));
}
