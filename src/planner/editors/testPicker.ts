/** "entry" picks a test to enter its grade, "exam" one to study for. */
export type TestPickerMode = 'entry' | 'exam';

export interface TestPickerEntry {
  /** The id of the test's grade. */
  id: string;
  subjectName: string;
  subjectColor: string;
  examKindLabel: string;
  whenLabel: string;
  urgent: boolean;
  note?: string;
}
