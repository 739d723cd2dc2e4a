/** The grade that the pupil wants in the Abitur, and what it takes. */
export interface AbiturTarget {
  grade: number;
  /** On average, 0 to 15. */
  neededAveragePoints: number;
}
