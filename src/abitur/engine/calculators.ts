import type { AbiturInput } from './abiturInput.ts';
import { type AbiturResult, computeAbitur } from './abiturResult.ts';
import { ABITUR_RULE_SETS, abiturStateKey } from './ruleSets.ts';
import type { AbiturRuleSet, StateId } from './ruleSetTypes.ts';

/** A state's rules, as far as screens need them. */
export interface AbiturCalculator {
  stateId: StateId;
  stateName: string;
  /** How many half-year results count at most. */
  maxEingebracht: number;
  numExams: number;
  examMultiplier: number;
  writtenExamCount?: number;
  compute: (input: AbiturInput) => AbiturResult;
}

const ABITUR_CALCULATORS = Object.fromEntries(
  Object.values(ABITUR_RULE_SETS).map((ruleSet) => [ruleSet.stateId, calculatorOf(ruleSet)]),
) as Record<StateId, AbiturCalculator>;

export function abiturCalculatorFor(subdivision: string | null | undefined): AbiturCalculator {
  return ABITUR_CALCULATORS[abiturStateKey(subdivision)];
}

function calculatorOf(ruleSet: AbiturRuleSet): AbiturCalculator {
  return {
    stateId: ruleSet.stateId,
    stateName: ruleSet.stateName,
    maxEingebracht: ruleSet.block1.maxCourses,
    numExams: ruleSet.block2.examCount,
    examMultiplier: ruleSet.block2.multiplier,
    writtenExamCount: ruleSet.block2.writtenExamCount,
    compute: (input) => computeAbitur(input, ruleSet),
  };
}
