import { db } from '#/data/clients/database.ts';

/** What matters when an upper-school year is turned into a year at a FOS or BOS. */
export interface ConversionFacts {
  grades: number;
  /** The grades of the half-years 3 and 4. */
  lateGrades: number;
  /** False while both years of the upper school share one timetable. */
  hasTwoTimetables: boolean;
}

/** Reads the database, because the store only contains what is shown. */
export async function readConversionFacts(schoolYearId: string): Promise<ConversionFacts> {
  const subjectIds = await db.subjects.where({ schoolYearId }).primaryKeys();
  const grades = await db.grades.where('subjectId').anyOf(subjectIds).toArray();
  const lessons = await db.lessons.where({ schoolYearId }).toArray();
  return {
    grades: grades.length,
    lateGrades: grades.filter(({ term = 1 }) => term >= 3).length,
    hasTwoTimetables: lessons.some(({ upperPeriod }) => upperPeriod),
  };
}
