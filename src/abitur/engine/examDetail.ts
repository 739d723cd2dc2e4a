import type { Aufgabenfeld } from './subjectClasses.ts';

export interface ExamOutcome {
  /** Entered or predicted, 0 to 15. Whole, except with an additional oral exam in some states. */
  points: number;
  source: 'manual' | 'auto_subject' | 'auto_global';
  /** The points of the exam itself and of the additional oral exam, as entered. */
  writtenPoints?: number;
  oralPoints?: number;
  /** The subject's unrounded average, if the exam is predicted from it. */
  rawSubjectAverage?: number;
}

/** An exam slot, or the special learning achievement. */
export interface AbiturExamDetail extends ExamOutcome {
  /** "unassigned-" and the index for an empty slot, "bll" for the achievement. */
  subjectId: string;
  subjectName: string;
  color?: string;
  aufgabenfeld?: Aufgabenfeld;
  isLeistungsfach: boolean;
  weightedPoints: number;
  isManual: boolean;
  isPassed: boolean;
  hasZeroPoints: boolean;
}
