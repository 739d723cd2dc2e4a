import type { SchoolYear } from '#/data/model/records.ts';

/** The grade that the pupil wants in the Abitur, and what it takes. */
export interface AbiturTarget {
  grade: number;
  /** On average, 0 to 15. */
  neededAveragePoints: number;
}

export function abiturTarget(schoolYear: SchoolYear | undefined): AbiturTarget | null {
  const grade = schoolYear?.oberstufe ? schoolYear.abitur?.targetGrade : undefined;
  if (grade === undefined) return null;
  return { grade, neededAveragePoints: Math.min(15, Math.max(0, 15 - (grade - 1) * 2.5)) };
}
