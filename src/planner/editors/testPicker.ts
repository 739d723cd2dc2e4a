/** "entry": the pupil enters the grade of the picked test; "exam": the pupil studies for it. */
export type TestPickerMode = 'entry' | 'exam';

export interface TestPickerEntry {
  /** The id of the grade record that stores the test, at first without a result. */
  id: string;
  subjectName: string;
  subjectColor: string;
  examKindLabel: string;
  whenLabel: string;
  urgent: boolean;
  note?: string;
}
