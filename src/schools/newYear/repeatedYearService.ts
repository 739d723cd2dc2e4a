/*
 * Gathers from the local database what a repeated year takes over from a stored school year: its
 * subjects, part of its lessons and the grades of its first two terms. Reading and copying happen
 * in one pass and nothing is written back. Subjects lose their record id on the way, so lessons
 * point to them by name.
 */
import { db } from '#/data/clients/database.ts';
import type { Subject } from '#/data/model/records.ts';
import type { NewYearSubject } from '#/data/years/newSchoolYear.ts';
import type { YearAnswers } from './yearAnswers.ts';

export type RepeatedContent = Pick<YearAnswers, 'subjects' | 'lessons' | 'sourceGrades'>;

/** What a pupil keeps who repeats only the second year of the upper school. */
export async function readRepeatedContent(schoolYearId: string): Promise<RepeatedContent> {
  const [subjects, lessons, grades] = await Promise.all([
    db.subjects.where({ schoolYearId }).toArray(),
    db.lessons.where({ schoolYearId }).toArray(),
    db.grades.where({ schoolYearId }).toArray(),
  ]);
  // Lessons hold a subject id, but the copies carry a name, so this map translates. A lesson whose
  // id has no entry here is dropped below.
  const names = new Map(subjects.map(({ id, name }) => [id, name]));
  // A grade without a term counts as term 1 and stays; one of term 3 or 4 falls out.
  return {
    subjects: subjects.map(copyOfSubject),
    lessons: lessons.flatMap(({ subjectId, upperPeriod, weekday, start, end }) => {
      const subjectName = names.get(subjectId);
      // The first year's timetable would lie on top of the second's.
      return subjectName && upperPeriod !== 'upper-12' ? { subjectName, weekday, start, end } : [];
    }),
    sourceGrades: grades.filter(({ term = 1 }) => term <= 2),
  };
}

/**
 * Keeps the old id as sourceSubjectId and sets the system to 'oberstufe' whatever the record held.
 */
function copyOfSubject(subject: Subject): NewYearSubject {
  const { id, name, short, color, icon, category, position } = subject;
  const { gradingProfile, teacher, room, targetAverage } = subject;
  const kept = { name, short, color, icon, category, position, gradingProfile, teacher, room };
  return { ...kept, targetAverage, system: 'oberstufe', sourceSubjectId: id };
}
