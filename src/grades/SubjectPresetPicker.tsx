import type { GradingSystem, SchoolType } from '#/data/records.ts';
import type { KnownSubject } from './subjectCatalogue.ts';

export interface SubjectPresetPickerProps {
  /** Of the subjects that are chosen; only "oberstufe" is offered the subjects of the upper school. */
  system: GradingSystem;
  selectedNames: ReadonlySet<string>;
  onToggle: (subject: KnownSubject) => void;
  /** Leaves out what is not taught there. */
  schoolType?: SchoolType;
  /** Puts the subjects of this specialisation first. */
  fachrichtung?: string;
  /** Shows the filter by school type; gets undefined for all types. */
  onSchoolTypeChange?: (schoolType: SchoolType | undefined) => void;
  /** Background of the active filter button. */
  gradient?: string;
  /** In px. */
  maxHeight?: number;
  /** False shows the list in its full height. */
  scroll?: boolean;
}

/** Offers the known school subjects. The caller keeps the choice. */
export function SubjectPresetPicker(_props: SubjectPresetPickerProps) {
  return null;
}
