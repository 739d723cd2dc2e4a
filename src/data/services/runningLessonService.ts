import { db } from '../clients/database.ts';
import type { Lesson } from '../model/records.ts';
import { lessonInActiveTerm } from '../model/terms.ts';
import type { AppData } from '../store/core/types.ts';
import { isSchoolRunning, runningLessons } from '../years/runningSchool.ts';

/** The lessons of the present half-year, even while another one of the upper school is shown. */
export async function readRunningLessons(state: AppData): Promise<Lesson[]> {
  const { activeSchoolYearId, activeTerm, presentTerm, schoolYears } = state;
  // `runningLessons` returns none once school has ended, or while a past year is shown.
  if (activeTerm === presentTerm || !isSchoolRunning(state)) return runningLessons(state);
  const year = schoolYears.find(({ id }) => id === activeSchoolYearId);
  const lessons = await db.lessons.where({ schoolYearId: activeSchoolYearId ?? '' }).toArray();
  return lessons.filter((lesson) => lessonInActiveTerm(lesson, year, presentTerm));
}
