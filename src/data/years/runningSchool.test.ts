import { expect, test } from 'vitest';
import type { Lesson, Term } from '#/data/model/records.ts';
import { buildLesson } from '#/testing/buildRecords.ts';
import { TEST_YEAR } from '#/testing/testStore.ts';
import { runningLessons } from './runningSchool.ts';

test.each<[rule: string, activeTerm: Term, upperPeriod: Lesson['upperPeriod'], count: number]>([
  ['the present timetable', 4, 'upper-13', 1],
  ['the timetable of the first year of the upper school', 2, 'upper-12', 0],
  ['one timetable for both years', 2, undefined, 1],
])('which lessons take place in half-year 3, while the pupil looks at %s', (...given) => {
  const [, activeTerm, upperPeriod, count] = given;
  const lessons = runningLessons({
    schoolYears: [TEST_YEAR],
    activeSchoolYearId: 'year',
    schoolFinished: false,
    presentTerm: 3,
    activeTerm,
    lessons: [buildLesson({ upperPeriod })],
  });
  expect(lessons).toHaveLength(count);
});
