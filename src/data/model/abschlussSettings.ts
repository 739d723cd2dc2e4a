/** The final exams of the Realschule, shown only for a school year that has these settings. */
export interface AbschlussSettings {
  /** Id of the elective subject group. */
  gruppe: string;
  examSubjectIds: string[];
  /** Written exam grades 1 to 6 by subject id. */
  written: Record<string, number>;
  /** Oral exam grades, only for subjects that had an oral exam. */
  oral: Record<string, number>;
  /** The subjects included in the average, once the pupil has chosen them. */
  countedSubjectIds?: string[];
}
