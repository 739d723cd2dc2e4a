import { expect, test } from 'vitest';
import type { Group } from '#/data/services/groupService.ts';
import { courseTitleAndMeta } from '../groups/groupTexts.ts';
import {
  type CourseFilter,
  compareCourses,
  courseFacets,
  coursesOfLevel,
  EMPTY_COURSE_FILTER,
  filterCourses,
} from './courseFilter.ts';
import { type CourseForm, EMPTY_COURSE_FORM, newCourseNaming } from './newCourse.ts';

function course(name: string, fields?: Partial<Group>): Group {
  return {
    id: name,
    schoolId: 'school',
    name,
    kind: 'kurs',
    gradeLevel: 12,
    letter: null,
    subjectName: name,
    pendingReview: false,
    archived: false,
    memberCount: 1,
    cohort: null,
    courseType: null,
    teacherName: null,
    courseNumber: null,
    ...fields,
  };
}

const COURSES = [
  course('Physik', { courseNumber: '1m10', courseType: 'LK', teacherName: 'Müller' }),
  course('Ökologie', { gradeLevel: null }),
  course('Zeichnen'),
  course('Mathe', { courseNumber: '1m2', courseType: 'GK' }),
  course('Latein', { gradeLevel: 11 }),
  course('12a', { kind: 'klasse' }),
];

const namesOf = (courses: Group[]) => courses.map(({ name }) => name);

test('a pupil sees the courses of the own grade level and those without one', () => {
  expect(namesOf(coursesOfLevel(COURSES, 12))).toEqual(['Physik', 'Ökologie', 'Zeichnen', 'Mathe']);
});

test('courses are sorted by course number, then by name', () => {
  const names = namesOf(COURSES.toSorted(compareCourses));
  expect(names).toEqual(['Mathe', 'Physik', '12a', 'Latein', 'Ökologie', 'Zeichnen']);
});

test.each<[rule: string, filter: Partial<CourseFilter>, names: string[]]>([
  ['case and umlauts are ignored', { query: 'MULL' }, ['Physik']],
  ['all words, in any field and order', { query: 'lk 1m ' }, ['Physik']],
  ['one of the chosen subjects', { subjects: ['Mathe', 'Zeichnen'] }, ['Zeichnen', 'Mathe']],
  ['subject and type together', { subjects: ['Mathe'], courseTypes: ['LK'] }, []],
])('the course filter: %s', (_rule, filter, names) => {
  expect(namesOf(filterCourses(COURSES, { ...EMPTY_COURSE_FILTER, ...filter }))).toEqual(names);
});

test('the filter offers each course type with the number of its courses', () => {
  const { types } = courseFacets([...COURSES, course('Chemie', { courseType: ' LK' })]);
  expect(types).toEqual([
    { value: 'GK', count: 1 },
    { value: 'LK', count: 2 },
  ]);
});

test.each<[group: Group, title: string, meta: string[]]>([
  [course('Mathematik\t1m1', { courseNumber: '1m1' }), 'Mathematik 1m1', ['1m1', '1 Mitglied']],
  [
    course('Mathematik\tLK\tHaas\t1m1', { courseType: 'LK', teacherName: 'Haas', memberCount: 0 }),
    'Mathematik · LK · Haas',
    ['0 Mitglieder'],
  ],
])(
  'a course is titled with subject, type and teacher; without a type, with its name: case %#',
  (group, title, meta) => {
    expect(courseTitleAndMeta(group)).toEqual({ title, meta });
  },
);

test.each<[form: Partial<CourseForm>, name: string, subjectName: string]>([
  [{ courseType: 'LK', courseNumber: '1w1' }, '', 'Deutsch'],
  [{ courseType: 'W-Seminar', teacherName: ' Haas ' }, 'Deutsch\tW-Seminar\tHaas', 'W-Seminar'],
  [{ courseNumber: '2p' }, 'Deutsch\t2p', 'P-Seminar'],
])('the backend names a new course, unless it is a seminar: %o', (form, name, subjectName) => {
  expect(newCourseNaming({ ...EMPTY_COURSE_FORM, subject: 'Deutsch', ...form })).toEqual({
    name,
    subjectName,
  });
});
