import type { AbiturCalculator } from '../engine/calculators.ts';

/** The editor's working copy. */
export interface ExamDraft {
  /** In exam order. */
  examIds: string[];
  /** Only ids among `examIds`. */
  oralIds: string[];
}

/** Where the state has oral exams, the subjects added first become these. */
export function withExam(
  draft: ExamDraft,
  subjectId: string,
  calculator: AbiturCalculator,
): ExamDraft {
  const { numExams, writtenExamCount = numExams } = calculator;
  if (draft.examIds.includes(subjectId) || draft.examIds.length >= numExams) return draft;
  const isOral = draft.oralIds.length < numExams - writtenExamCount;
  return withExamType({ ...draft, examIds: [...draft.examIds, subjectId] }, subjectId, isOral);
}

export function withoutExam(draft: ExamDraft, subjectId: string): ExamDraft {
  const isOther = (id: string) => id !== subjectId;
  return { examIds: draft.examIds.filter(isOther), oralIds: draft.oralIds.filter(isOther) };
}

export function withExamType(draft: ExamDraft, subjectId: string, isOral: boolean): ExamDraft {
  const others = draft.oralIds.filter((id) => id !== subjectId);
  return { ...draft, oralIds: isOral ? [...others, subjectId] : others };
}
