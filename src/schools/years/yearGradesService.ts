import { db } from '#/data/clients/database.ts';

export interface GradeCounts {
  grades: number;
  /** The grades of the half-years 3 and 4. */
  lateGrades: number;
}

/** Counts in the database, because the store only contains the grades of the active year. */
export async function countYearGrades(schoolYearId: string): Promise<GradeCounts> {
  const subjectIds = await db.subjects.where({ schoolYearId }).primaryKeys();
  const grades = await db.grades.where('subjectId').anyOf(subjectIds).toArray();
  return { grades: grades.length, lateGrades: grades.filter(({ term = 1 }) => term >= 3).length };
}
