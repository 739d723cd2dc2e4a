import { now } from '#/data/base/clock.ts';
import { db } from '#/data/clients/database.ts';
import type { Subject } from '#/data/model/records.ts';
import type { NewYearSubject } from '#/data/years/newSchoolYear.ts';
import type { NewYearAnswers, RepeatVariant } from './newYearAnswers.ts';

type LastYearContent = Pick<NewYearAnswers, 'subjects' | 'lessons' | 'sourceGrades'>;

/**
 * Reads the subjects that continue in the new year. For a pupil who repeats only the second year of
 * the upper school, also reads the timetable of the second year and the grades of the first year.
 */
export async function readLastYear(
  schoolYearId: string,
  variant: RepeatVariant | null,
): Promise<LastYearContent> {
  const subjects = await db.subjects.where({ schoolYearId }).sortBy('position');
  const continued = subjects.map(continuedSubject);
  if (variant !== 'q2-only') return { subjects: continued, lessons: [], sourceGrades: [] };

  const [lessons, grades, settings] = await Promise.all([
    db.lessons.where({ schoolYearId }).toArray(),
    db.grades.where({ schoolYearId }).toArray(),
    db.settings.get('app'),
  ]);
  const names = new Map(subjects.map(({ id, name }) => [id, name]));
  const weekNames = new Map(settings?.weekRotation?.weeks.map(({ id, name }) => [id, name]));
  return {
    subjects: continued,
    lessons: lessons.flatMap(({ subjectId, upperPeriod, weekday, start, end, room, weeks }) => {
      const subjectName = names.get(subjectId);
      // `upper-12` is the first year's timetable, which would overlap that of the second year.
      if (!subjectName || upperPeriod === 'upper-12') return [];
      const lesson = { subjectName, weekday, start, end, room };
      return [{ ...lesson, weeks: weeks?.flatMap((id) => weekNames.get(id) ?? []) }];
    }),
    sourceGrades: grades.filter(({ term = 1 }) => term <= 2),
  };
}

function continuedSubject(subject: Subject): NewYearSubject {
  const { id, schoolYearId: _year, createdAt: _created, updatedAt: _updated, ...fields } = subject;
  const isGoalOver = (fields.focusDeadline ?? 0) < now();
  return {
    ...fields,
    ...(isGoalOver && { focusGoalMinutes: undefined, focusDeadline: undefined }),
    sourceSubjectId: id,
  };
}
