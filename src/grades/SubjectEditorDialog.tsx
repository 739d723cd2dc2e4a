import type { Subject } from '#/data/records.ts';

export type SubjectEditorTab = 'general' | 'appearance' | 'grading';

export interface SubjectEditorDialogProps {
  open: boolean;
  onClose: () => void;
  /**
   * The subject to edit; without an `id` the dialog creates one. Read on opening and when the id
   * changes, so an object literal is fine.
   */
  initial?: Partial<Subject>;
  initialTab?: SubjectEditorTab;
  /** For opening it over another full-screen layer. */
  zIndexClass?: string;
}

/** Creates a subject or changes one. */
export function SubjectEditorDialog(_props: SubjectEditorDialogProps) {
  return null;
}
