import { expect, test } from 'vitest';
import {
  type CourseNaming,
  courseSubjectName,
  subjectNamesMatch,
  upperSchoolSpecialCategory,
} from './subjectNames.ts';

test.each<[a: string, b: string, match: boolean]>([
  ['Mathe', 'Mathematik', true],
  ['Ma', 'Mathematik', false],
  ['Deutsch & Literatur', 'deutsch und  literatur', true],
  ['Englisch', 'Englisch LK', true],
  ['Kunst', 'Musik', false],
  ['Englisch', '', false],
  [' ', ' ', false],
  ['W-Seminar Geschichte', 'W-Seminar', true],
  ['W-Seminar Geschichte', 'WSem: Geschichte', true],
  ['W-Seminar Geschichte', 'W-Seminar Physik', false],
  ['W-Seminar Geschichte', 'P-Seminar Geschichte', false],
  ['Projektseminar (Film)', 'P-Seminar – Film und Ton', true],
  ['Seminar', 'Sem', false],
  ['Seminar Physik', 'Seminar Physik LK', true],
  ['Wseminararbeit Physik', 'Wseminararbeit Chemie', false],
])('"%s" and "%s" mean the same subject: %s', (a, b, match) => {
  expect(subjectNamesMatch(a, b)).toBe(match);
  expect(subjectNamesMatch(b, a)).toBe(match);
});

test.each<[course: CourseNaming, name: string | null]>([
  [{ courseNumber: '1w_gk', subjectName: 'Geschichte' }, 'W-Seminar'],
  [{ courseNumber: '2W' }, 'W-Seminar'],
  [{ courseType: 'W-Seminar' }, 'W-Seminar'],
  [{ name: '2w-Physik' }, 'W-Seminar'],
  [{ courseNumber: 'p-2' }, 'P-Seminar'],
  [{ name: 'Seminarfach' }, 'W-Seminar'],
  // Really a P-Seminar, but classmates with an older version of the app see a W-Seminar, too.
  [{ name: 'Projektseminar' }, 'W-Seminar'],
  // A course that names both kinds is a W-Seminar.
  [{ courseType: 'P-Seminar', courseNumber: '1w_ph' }, 'W-Seminar'],
  [{ courseType: 'LK', subjectName: 'Englisch', courseNumber: '1e_lk' }, 'Englisch'],
  [{ courseType: 'LK', subjectName: '' }, null],
])('courseSubjectName of %o', (course, name) => {
  expect(courseSubjectName(course)).toBe(name);
});

test.each([
  [' theater und film ', 'profilfach'],
  ['Chor', 'profilfach'],
  ['W-Seminar Physik', 'w-seminar'],
  ['Theater', null],
])('the special category of %s in the upper school is %s', (name, category) => {
  expect(upperSchoolSpecialCategory(name)).toBe(category);
});
