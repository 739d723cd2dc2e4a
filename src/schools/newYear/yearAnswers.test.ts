import { expect, test } from 'vitest';
import type { SchoolYear } from '#/data/model/records.ts';
import {
  firstYearAnswers,
  withCourseToggled,
  withG8,
  withGradeLevel,
  withoutSubject,
  withRegion,
  withSchoolType,
  withStartDate,
  withSubject,
  withTransition,
  type YearAnswers,
  type YearChange,
} from './yearAnswers.ts';
import {
  groupSelectionOf,
  type SchoolSituation,
  yearInputOf,
  yearKindLabel,
} from './yearRequest.ts';

const BAVARIA = { country: 'DE', subdivision: 'DE-BY' } as const;
const BRANDENBURG = { country: 'DE', subdivision: 'DE-BB' } as const;
const NINTH: SchoolYear = {
  id: 'year',
  name: '2025/26',
  startDate: new Date(2025, 8, 16).getTime(),
  active: true,
  schoolType: 'R',
  gradeLevel: 9,
  createdAt: 0,
};
const IN_CLASS_B: SchoolSituation = { isSignedIn: true, schoolId: 'school', previousLetter: 'b' };

function answersAfter(year: SchoolYear, fields?: Partial<YearAnswers>): YearAnswers {
  const first = firstYearAnswers(year, { region: BAVARIA, colorTheme: 'custom' });
  return { ...withTransition(first, year, 'promote'), startDate: '2026-09-15', ...fields };
}
const inputOf = (answers: YearAnswers) => yearInputOf(answers, { requestId: 'request' });

test('a promotion into the last year of the Realschule', () => {
  expect(inputOf(answersAfter(NINTH))).toMatchObject({
    name: '2026/27',
    startDate: new Date(2026, 8, 15, 12).getTime(),
    gradeLevel: 10,
    abschluss: true,
    colorTheme: 'midnight',
  });
});

test.each([11, 12, 13])('an upper school stored with level %i is repeated as one', (gradeLevel) => {
  const year: SchoolYear = {
    ...NINTH,
    schoolType: null,
    gradeLevel,
    oberstufe: true,
    oberstufeJahrgaenge: [11, 12],
  };
  const answers = withTransition(answersAfter(year), year, 'repeat', 'q2-only');
  expect(answers.targetStartYear).toBe(2027);
  expect(inputOf(answers)).toMatchObject({
    name: 'Oberstufe',
    system: 'oberstufe',
    oberstufeJahrgaenge: [11, 12],
    copiedGradeTerms: [1, 2],
    startActiveTerm: 3,
  });
});

test.each<[rule: string, fields: Partial<YearAnswers>, gradeLevel: number]>([
  ['G9 begins in 12', {}, 12],
  ['G8 begins in 11', { oberG8: true }, 11],
  ['who repeats only the last year begins in 13', { repeatVariant: 'q2-only' }, 13],
  ['or in 12 with G8', { repeatVariant: 'q2-only', oberG8: true }, 12],
])('the period and the courses of the upper school: %s', (_rule, fields, gradeLevel) => {
  const answers = answersAfter(NINTH, { schoolType: 'G', gradeLevel: 12, ...fields });
  expect(inputOf(answers)).toMatchObject({ oberstufe: true, gradeLevel });
  expect(groupSelectionOf(answers, IN_CLASS_B)).toMatchObject({ gradeLevel });
});

test.each<
  [rule: string, before: Partial<YearAnswers>, change: YearChange, after: Partial<YearAnswers>]
>([
  [
    'a state without BOS drops the type',
    { schoolType: 'B', gradeLevel: 12 },
    (answers) => withRegion(answers, BRANDENBURG),
    { schoolType: null, gradeLevel: null },
  ],
  [
    'a FOS outside Bavaria asks for the system',
    { schoolType: 'F', gradeLevel: 10, isStartDateByHand: true },
    (answers) => withRegion(answers, BRANDENBURG),
    { gradeLevel: null, berufSystem: null, isStartDateByHand: false },
  ],
  [
    'another type keeps a level that it has',
    { schoolType: 'G', isAbschluss: false },
    (answers) => withSchoolType(answers, 'R'),
    { gradeLevel: 10, isAbschluss: true },
  ],
  [
    'and drops one that it lacks',
    { schoolType: 'G', gradeLevel: 12 },
    (answers) => withSchoolType(answers, 'R'),
    { gradeLevel: null },
  ],
  [
    'another level has other courses',
    { courseIds: ['a'] },
    (answers) => withGradeLevel(answers, 9),
    { isAbschluss: false, courseIds: [] },
  ],
  [
    'so has G8',
    { courseIds: ['a'] },
    (answers) => withG8(answers, true),
    { oberG8: true, courseIds: [] },
  ],
  [
    'so has another year',
    { courseIds: ['a'] },
    (answers) => withStartDate(answers, '2027-09-01'),
    { targetStartYear: 2027, courseIds: [] },
  ],
  [
    'but not another day',
    { courseIds: ['a'] },
    (answers) => withStartDate(answers, '2026-09-01'),
    { isStartDateByHand: true, courseIds: ['a'] },
  ],
])('%s', (_rule, before, change, after) => {
  expect(change(answersAfter(NINTH, before))).toMatchObject(after);
});

test('a course brings its subject once, and leaves it behind', () => {
  const courses = [
    { id: 'a', subjectName: 'Chemie' },
    { id: 'b', subjectName: 'chemie ' },
    { id: 'c', subjectName: null },
    { id: 'a', subjectName: 'Chemie' },
  ];
  expect(courses.reduce(withCourseToggled, answersAfter(NINTH))).toMatchObject({
    courseIds: ['b', 'c'],
    subjects: [{ name: 'Chemie', short: 'Ch', category: 'nebenfach' }],
  });
});

test.each<
  [
    rule: string,
    fields: Partial<YearAnswers>,
    situation: Partial<SchoolSituation>,
    letter: string | null | undefined,
  ]
>([
  ['a promotion suggests the successor', {}, {}, 'b'],
  ['also of a class without a letter', {}, { previousLetter: '' }, ''],
  ['nothing without a class', {}, { previousLetter: null }, null],
  ['nothing for who repeats', { transitionMode: 'repeat' }, {}, null],
  ['the own choice wins', { classChoice: { joinClass: false, classLetter: 'b' } }, {}, null],
  [
    'the upper school has no classes',
    { schoolType: 'G', gradeLevel: 12, classChoice: { joinClass: true, classLetter: 'c' } },
    {},
    null,
  ],
  ['no groups without a level', { gradeLevel: null }, {}, undefined],
  ['no groups without an account', {}, { isSignedIn: false }, undefined],
])('class: %s', (_rule, fields, situation, letter) => {
  const groups = groupSelectionOf(answersAfter(NINTH, fields), { ...IN_CLASS_B, ...situation });
  expect(groups?.classLetter).toBe(letter);
});

test('the lessons of a removed subject are not counted', () => {
  const lessons = [{ subjectName: 'Kunst', weekday: 1, start: '08:00', end: '08:45' }];
  const answers = withSubject(answersAfter(NINTH, { lessons }), { name: 'Kunst' });
  expect(inputOf(answers).lessons).toHaveLength(1);
  expect(inputOf(withoutSubject(answers, 'Kunst')).lessons).toEqual([]);
});

test('the kind of a vocational year', () => {
  const answers = answersAfter(NINTH, { schoolType: 'F', fachrichtung: ' Technik ' });
  expect(yearKindLabel(inputOf(answers))).toBe('FOS · Vorklasse · Technik · Punkte 0–15');
});
