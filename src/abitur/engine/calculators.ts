import type { AbiturSettings } from '#/data/model/abiturSettings.ts';
import type { Subject } from '#/data/model/records.ts';
import type { AbiturInput } from './abiturInput.ts';
import { type AbiturResult, computeAbitur } from './abiturResult.ts';
import { countingExamIds } from './countingExams.ts';
import { abiturRuleSetFor } from './ruleSets.ts';
import type { StateId } from './ruleSetTypes.ts';

/** A state's rules, as far as screens need them. */
export interface AbiturCalculator {
  stateId: StateId;
  stateName: string;
  /** The last year of the Abitur to which the rules apply. */
  lastYear: number;
  /** How many half-year results count at most. */
  maxEingebracht: number;
  /** Without a special learning achievement. */
  numExams: number;
  examMultiplier: number;
  writtenExamCount?: number;
  /** In Block I, the first two exam subjects count twice. */
  doublesFirstExams: boolean;
  /** The chosen subjects whose exams count. */
  countingExamIds: (abitur: AbiturSettings, subjectsById: Map<string, Subject>) => string[];
  compute: (input: AbiturInput) => AbiturResult;
}

export function abiturCalculatorFor(
  subdivision: string | null | undefined,
  abiturYear?: number,
): AbiturCalculator {
  const ruleSet = abiturRuleSetFor(subdivision, abiturYear);
  return {
    stateId: ruleSet.stateId,
    stateName: ruleSet.stateName,
    lastYear: ruleSet.lastYear,
    maxEingebracht: ruleSet.block1.maxCourses,
    numExams: ruleSet.block2.examCount,
    examMultiplier: ruleSet.block2.multiplier,
    writtenExamCount: ruleSet.block2.writtenExamCount,
    doublesFirstExams: ruleSet.block1.specialModel === 'ni_p1_p2',
    countingExamIds: (abitur, subjectsById) =>
      countingExamIds(abitur, subjectsById, ruleSet.block2),
    compute: (input) => computeAbitur(input, ruleSet),
  };
}
