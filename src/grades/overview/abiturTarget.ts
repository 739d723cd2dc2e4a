/** The grade that the pupil wants in the Abitur, and what it takes. */
export interface AbiturTarget {
  grade: number;
  /** In the courses and exams that are still open, 0 to 15. */
  neededAveragePoints: number;
}
