import { expect, test } from 'vitest';
import type { Lesson, Term } from '#/data/model/records.ts';
import { buildLesson } from '#/testing/buildRecords.ts';
import { TEST_YEAR } from '#/testing/testStore.ts';
import { runningLessons } from './runningSchool.ts';

test.each<[rule: string, activeTerm: Term, upperPeriod: Lesson['upperPeriod'], count: number]>([
  ['lessons of the second year of the upper school take place', 4, 'upper-13', 1],
  ['lessons of the first year do not take place', 2, 'upper-12', 0],
  ['lessons of both years take place, even while half-year 2 is shown', 2, undefined, 1],
])('in half-year 3, %s', (...given) => {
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
