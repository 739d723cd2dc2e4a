import { db } from '#/data/clients/database.ts';

export interface GradeCounts {
  grades: number;
  /** Those of the half-years 3 and 4. */
  lateGrades: number;
}

/** Also for a year that is not the active one, whose records the store does not hold. */
export async function countYearGrades(schoolYearId: string): Promise<GradeCounts> {
  const subjectIds = await db.subjects.where({ schoolYearId }).primaryKeys();
  const grades = await db.grades.where('subjectId').anyOf(subjectIds).toArray();
  return { grades: grades.length, lateGrades: grades.filter(({ term = 1 }) => term >= 3).length };
}
