import type { GradingSystem } from '#/data/records.ts';

export interface CheckedSubject {
  name: string;
  short: string;
  category: string;
  /** Not one of the known subjects. */
  isCustom: boolean;
}

export interface CustomSubjectCheckDialogProps {
  open: boolean;
  system: GradingSystem;
  /** Looked up on opening; without it the dialog asks for the name. */
  initialName?: string;
  onClose: () => void;
  onResolve: (subject: CheckedSubject) => void;
}

/** Finds out whether a new subject is a known one, which homework can be shared for. */
export function CustomSubjectCheckDialog(_props: CustomSubjectCheckDialogProps) {
  return null;
}
