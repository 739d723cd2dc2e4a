import type { Grade } from '#/data/records.ts';

export interface GradeDetailSheetProps {
  open: boolean;
  /** May be of any half-year; the sheet follows the stored grade. */
  grade: Grade | null;
  onClose: () => void;
  /** Hands over the `initial` of a `GradeEditorDialog`; the sheet stays open. */
  onEdit: (initial: Partial<Grade>) => void;
}

/** A grade or an announced test: facts, study checklist, photos. */
export function GradeDetailSheet(_props: GradeDetailSheetProps) {
  return null;
}
