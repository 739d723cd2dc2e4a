import { type AbiturSettings, mergeAbiturSettings } from '#/data/model/abiturSettings.ts';
import type { Subject } from '#/data/model/records.ts';
import type { RegionalInput } from '../engine/abiturInput.ts';
import type { AbiturResult } from '../engine/abiturResult.ts';
import { type AbiturCalculator, abiturCalculatorFor } from '../engine/calculators.ts';
import { countingExamIds } from '../engine/countingExams.ts';
import { oralExamIds } from '../engine/examChoice.ts';
import { upperSchoolSubjects } from '../engine/halfYearResults.ts';
import { planTargetGrade, type TargetGradePlan } from '../engine/targetGrade.ts';
import { isAtRisk } from '../engine/yearEnd.ts';

/** What the Abitur screens show of the active school year. */
export interface AbiturView {
  input: RegionalInput;
  subjects: Subject[];
  subjectsById: Map<string, Subject>;
  abitur: AbiturSettings;
  calculator: AbiturCalculator;
  /** How many exams count beside a special learning achievement. */
  examCount: number;
  /** How many subjects the pupil has to choose for them, and how many at most. */
  minExamCount: number;
  maxExamCount: number;
  /** The chosen subjects whose exams count. */
  countingExamIds: string[];
  result: AbiturResult;
  /** The Abitur fails, or will if the marks stay as they are. */
  isAtRisk: boolean;
  /** The plan for the stored target grade. */
  plan: TargetGradePlan | null;
  /** Those of them that are taken orally. */
  oralExamIds: string[];
}

/** Fewer than half of the subjects have a result. */
export function hasFewResults({ subjects, result }: AbiturView): boolean {
  const withResult = new Set(result.hjl.map(({ subjectId }) => subjectId));
  return withResult.size < upperSchoolSubjects(subjects).length / 2;
}

export function abiturView(input: RegionalInput): AbiturView {
  const abitur = mergeAbiturSettings(input.abitur, {});
  const { targetGrade } = abitur;
  const calculator = abiturCalculatorFor(input.subdivision, input.abiturYear);
  const subjectsById = new Map(input.subjects.map((subject) => [subject.id, subject]));
  const result = calculator.compute(input);
  return {
    input,
    subjects: input.subjects,
    subjectsById,
    abitur,
    calculator,
    examCount: result.examDetails.length,
    minExamCount: result.bllEnabled ? result.examDetails.length : calculator.minExams,
    maxExamCount: result.bllEnabled ? result.examDetails.length : calculator.numExams,
    countingExamIds: countingExamIds(abitur, subjectsById, calculator.examRules),
    result,
    isAtRisk: isAtRisk(calculator, input, result),
    plan: targetGrade === undefined ? null : planTargetGrade({ ...input, targetGrade }),
    oralExamIds: oralExamIds(abitur, subjectsById, calculator.examRules),
  };
}
