import type { AbiturView } from '../choices/abiturView.ts';

/** How a special learning achievement ("Besondere Lernleistung") counts in the pupil's state. */
export type BllRole = 'fifth-exam' | 'replaces-exam' | 'none';

export function bllRole({ calculator, result }: AbiturView): BllRole {
  if (result.bllAdvantage === undefined) return 'none';
  return calculator.numExams < 5 ? 'fifth-exam' : 'replaces-exam';
}
