import { now } from '#/data/base/clock.ts';
import { db } from '#/data/clients/database.ts';
import type { SchoolYear, Subject } from '#/data/model/records.ts';
import { readStoredHolidays } from '#/data/services/holidayService.ts';
import { changedSince, enteredLessons } from '#/data/years/continuedRecords.ts';
import type { NewYearSubject } from '#/data/years/newSchoolYear.ts';
import { outdatedSince } from '#/data/years/schoolYears.ts';
import type { NewYearAnswers, RepeatVariant } from './newYearAnswers.ts';

type LastYearContent = Pick<NewYearAnswers, 'subjects' | 'lessons' | 'sourceGrades'>;

/**
 * Reads the subjects that continue in the new year, and the lessons entered since school has begun.
 * For a pupil who repeats only the second year of the upper school, also reads the timetable of the
 * second year and the grades of the first year.
 */
export async function readLastYear(
  lastYear: SchoolYear,
  variant: RepeatVariant | null,
): Promise<LastYearContent> {
  const ofYear = { schoolYearId: lastYear.id };
  const [subjects, lessons, grades, settings] = await Promise.all([
    db.subjects.where(ofYear).sortBy('position'),
    db.lessons.where(ofYear).toArray(),
    db.grades.where(ofYear).toArray(),
    db.settings.get('app'),
  ]);
  const thisYear = new Date(now()).getFullYear();
  const region = settings?.region ?? { country: 'DE' };
  const holidays = await readStoredHolidays(region, thisYear - 1, thisYear);
  const since = outdatedSince(lastYear, now(), holidays);
  const entered = enteredLessons(lessons, changedSince(since, { subjects, grades }));
  const repeatsSecondYear = variant === 'q2-only';
  const names = new Map(subjects.map(({ id, name }) => [id, name]));
  const weekNames = new Map(settings?.weekRotation?.weeks.map(({ id, name }) => [id, name]));
  return {
    subjects: subjects.map(continuedSubject),
    lessons: lessons.flatMap((lesson) => {
      const { subjectId, upperPeriod, weekday, start, end, room, weeks } = lesson;
      const subjectName = names.get(subjectId);
      const isMoving = entered.includes(lesson);
      // `upper-12` is the first year's timetable, which would overlap that of the second year.
      const isRepeated = repeatsSecondYear && upperPeriod !== 'upper-12';
      if (!subjectName || !(isMoving || isRepeated)) return [];
      const weekIds = weeks?.flatMap((id) => weekNames.get(id) ?? []);
      return [{ subjectName, weekday, start, end, room, weeks: weekIds, isMoving }];
    }),
    sourceGrades: repeatsSecondYear ? grades.filter(({ term = 1 }) => term <= 2) : [],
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
