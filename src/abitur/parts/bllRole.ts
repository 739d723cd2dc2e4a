import type { AbiturView } from '../choices/abiturView.ts';

/** How a special learning achievement ("Besondere Lernleistung") counts in the pupil's state. */
export type BllRole = 'fifth-exam' | 'replaces-exam' | 'none';

export function bllRole({ abitur, calculator, result }: AbiturView): BllRole {
  if (result.bllAdvantage === undefined) return 'none';
  const { minExams, numExams } = calculator;
  const hasFive = minExams === 5 || (numExams === 5 && abitur.examSubjectIds.length >= 5);
  return hasFive ? 'replaces-exam' : 'fifth-exam';
}
