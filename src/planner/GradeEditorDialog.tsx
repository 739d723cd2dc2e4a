import type { Grade } from '#/data/records.ts';

export interface GradeEditorDialogProps {
  open: boolean;
  onClose: () => void;
  /**
   * What the form starts with. With an `id` it edits that grade; `{ isPending: true }` plans a
   * test. Read on opening and when the id changes, so an object literal is fine.
   */
  initial?: Partial<Grade>;
  defaultSubjectId?: string;
}

/** Enters a grade, edits one, or plans a test. */
export function GradeEditorDialog(_props: GradeEditorDialogProps) {
  return null;
}
