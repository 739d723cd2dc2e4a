import type { SubjectIconName } from './subjectIconNames.ts';

export interface SubjectIconPickerProps {
  /** Absent means that the subject's name chooses the icon. */
  value?: string;
  /** What the name would choose now. */
  autoIcon: SubjectIconName;
  color: string;
  /** Gets undefined for the automatic icon. */
  onChange: (icon: SubjectIconName | undefined) => void;
}

export function SubjectIconPicker(_props: SubjectIconPickerProps) {
  return null;
}
