import { beforeEach, expect, test } from 'vitest';
import { setClock } from '#/data/base/clock.ts';
import type { SchoolYear } from '#/data/model/records.ts';
import { type AppSettings, DEFAULT_SETTINGS } from '#/data/model/settings.ts';
import {
  isUpperSchool,
  withClassLetter,
  withGrade,
  withSchool,
  withSchoolType,
  withSystem,
} from '../yearSetup/yearAnswers.ts';
import {
  firstNewYearAnswers,
  type NewYearAnswers,
  type RepeatVariant,
  storedStartDate,
  type TransitionMode,
  withoutReplacedLessons,
  withProposedClass,
  withSchoolAsked,
  withStartDate,
  withTransition,
} from './newYearAnswers.ts';
import { stepsOf } from './newYearSteps.ts';

const BAVARIA = { country: 'DE', subdivision: 'DE-BY' } as const;
const HAMBURG = { country: 'DE', subdivision: 'DE-HH' } as const;
const HESSE = { country: 'DE', subdivision: 'DE-HE' } as const;
const VIENNA = { country: 'AT', subdivision: 'AT-9' } as const;
const NINTH: SchoolYear = {
  id: 'year',
  name: '2025/26',
  startDate: new Date(2025, 8, 16).getTime(),
  active: true,
  schoolType: 'G',
  region: BAVARIA,
  gradeLevel: 9,
  createdAt: 0,
};
const UPPER: SchoolYear = { ...NINTH, gradeLevel: 12, oberstufe: true };

const FOS = { id: 'fos', name: 'FOS Hof', regionSubdivision: 'DE-BY' };
const SCHOOL = { id: 'school', name: 'Goethe-Gymnasium' };

const TODAY = new Date(2026, 8, 15).getTime();

// The tables are built before the first test runs.
setClock(TODAY);
beforeEach(() => setClock(TODAY));

function answersAfter(
  lastYear: SchoolYear,
  settings: Partial<AppSettings> = {},
  mode: TransitionMode = 'promote',
  variant: RepeatVariant | null = null,
): NewYearAnswers {
  const known = { ...DEFAULT_SETTINGS, region: BAVARIA, ...settings };
  return withTransition(firstNewYearAnswers(lastYear, known, SCHOOL), lastYear, mode, variant);
}

test.each<[rule: string, answers: NewYearAnswers, expected: Partial<NewYearAnswers>]>([
  [
    'after a move to another state, the new state is used',
    answersAfter(NINTH, { region: VIENNA }),
    { region: VIENNA, system: 'austria', gradeLevel: 10 },
  ],
  [
    'if class 11 was not yet upper school, the Abitur comes after class 13, in every state',
    answersAfter({ ...NINTH, region: HAMBURG, gradeLevel: 11 }, { region: HAMBURG }),
    { gradeLevel: 12, oberG8: false },
  ],
  [
    'a FOS that gives points keeps the points in the next class',
    answersAfter(
      { ...NINTH, region: HAMBURG, schoolType: 'F', gradeLevel: 11 },
      { region: HAMBURG, system: 'oberstufe' },
    ),
    { gradeLevel: 12, system: 'oberstufe' },
  ],
  [
    'marks in class 11, where points are usual, end with the upper school',
    answersAfter({ ...NINTH, region: HESSE, gradeLevel: 11 }, { region: HESSE }),
    { gradeLevel: 12, system: 'oberstufe' },
  ],
  [
    'after the last class of a school, neither the school nor its type is proposed',
    answersAfter({ ...NINTH, schoolType: 'R', gradeLevel: 10 }),
    { schoolId: '', region: BAVARIA, schoolType: null, gradeLevel: null, asksSchool: true },
  ],
  [
    'when only the class is unknown, the school type is proposed',
    answersAfter({ ...NINTH, gradeLevel: undefined }),
    { schoolType: 'G', gradeLevel: null, asksSchool: true },
  ],
])('%s', (_rule, answers, expected) => {
  expect(answers).toMatchObject(expected);
});

test.each<
  [
    rule: string,
    today: string,
    SchoolYear,
    mode: TransitionMode,
    RepeatVariant | null,
    year: number,
  ]
>([
  ['the next year', '2026-09-15', NINTH, 'promote', null, 2026],
  ['the current year after three years away', '2029-11-01', NINTH, 'promote', null, 2029],
  // `UPPER` covers class 12 from 2025 and class 13 from 2026.
  ['the year after class 13 to repeat it', '2027-09-15', UPPER, 'repeat', 'q2-only', 2027],
  ['this calendar year to begin class 12 again', '2026-08-20', UPPER, 'repeat', 'full', 2026],
])('the wizard proposes %s', (_rule, today, lastYear, mode, variant, startYear) => {
  setClock(new Date(today).getTime());
  expect(answersAfter(lastYear, {}, mode, variant).startYear).toBe(startYear);
});

test.each<[away: string, SchoolYear, mode: TransitionMode, gradeLevel: number | null]>([
  ['2028-10-02', NINTH, 'promote', 12],
  ['2028-10-02', NINTH, 'repeat', 11],
  ['2028-10-02', { ...NINTH, schoolType: 'R' }, 'promote', null],
])('on %s, after years away, the class follows the calendar', (today, lastYear, mode, level) => {
  setClock(new Date(today).getTime());
  expect(answersAfter(lastYear, {}, mode).gradeLevel).toBe(level);
});

test('in the middle of the year, another year starts today, unless it is the next one', () => {
  setClock(new Date(2026, 1, 10).getTime());
  const other = answersAfter(NINTH, {}, 'extra');
  const today = { startDate: '2026-02-10', startYear: 2025, name: '2025/26 ab Februar' };
  expect(other).toMatchObject({ ...today, schoolType: 'G', isStartDateByHand: true });
  const next = withTransition(other, NINTH, 'promote');
  expect(next).toMatchObject({ startDate: '2026-09-01', name: '', isStartDateByHand: false });
});

test.each<[RepeatVariant, levels: [number, number], gradeLevel: number]>([
  ['q2-only', [12, 13], 13],
  ['q2-only', [11, 12], 12],
  ['full', [11, 12], 11],
])('repeating %s of an upper school of %o leads to class %i', (variant, levels, gradeLevel) => {
  const answers = answersAfter({ ...UPPER, oberstufeJahrgaenge: levels }, {}, 'repeat', variant);
  expect([answers.gradeLevel, isUpperSchool(answers)]).toEqual([gradeLevel, true]);
});

test('after a promotion, school and type are only asked for when they may change', () => {
  const steps = (answers: NewYearAnswers) =>
    stepsOf(answers, { hasLastYear: true, isSignedIn: true }).join(' ');
  const promoted = answersAfter(NINTH);
  expect(steps(promoted)).toBe(
    'transition details grade klasse grading subjectsHow subjects look summary',
  );
  const toFos = withSchoolType(withSchool(withSchoolAsked(promoted), FOS), 'F');
  expect(steps(toFos)).toMatch(/details school schoolType grade fachrichtung klasse grading/);
});

test('a promotion proposes last year’s class letter, except in the upper school or after a choice', () => {
  const letterOf = (answers: NewYearAnswers) => withProposedClass(answers, 'b').classLetter;
  const promoted = answersAfter(NINTH);
  expect(letterOf(promoted)).toBe('b');
  expect(withProposedClass(promoted, null).schoolMode).toBe('school');
  expect(letterOf(withClassLetter(promoted, null))).toBeNull();
  expect(letterOf(answersAfter(NINTH, {}, 'repeat'))).toBeNull();
  expect(letterOf(answersAfter({ ...NINTH, gradeLevel: 11 }))).toBeNull();
  expect(withProposedClass(withSchool(promoted, FOS), 'b').schoolMode).toBeNull();
});

test('a pupil who changes the school and then does not is at the former one again', () => {
  const inHamburg = { ...FOS, regionSubdivision: 'DE-HH' };
  const left = withSchool(answersAfter(NINTH, {}, 'extra'), inHamburg);
  expect(left).toMatchObject({ schoolId: 'fos', region: HAMBURG });
  const stayed = withTransition(left, NINTH, 'promote');
  expect(stayed).toMatchObject({ schoolId: 'school', school: SCHOOL.name, region: BAVARIA });
});

test('a new start date removes the chosen courses only when it is in another school year', () => {
  const answers = { ...answersAfter({ ...NINTH, gradeLevel: 11 }), courseIds: ['a'] };
  expect(withStartDate(answers, '2026-09-01').courseIds).toEqual(['a']);
  expect(withStartDate(answers, '2027-09-01')).toMatchObject({ startYear: 2027, courseIds: [] });
  const inSpring = withStartDate(answers, '2027-02-15');
  expect(inSpring).toMatchObject({ startYear: 2026, courseIds: ['a'] });
});

test('a start date in spring is stored as September 1 of the year before', () => {
  const inSpring = withStartDate(answersAfter(NINTH), '2027-02-15');
  expect(storedStartDate(inSpring)).toBe('2026-09-01');
});

test('target grades are converted to points and back, but removed for Austrian grades', () => {
  const subject = { name: 'Kunst', color: '#3b82f6', category: 'nebenfach' };
  const subjects = [{ ...subject, system: 'deutschland', targetAverage: 2 } as const];
  const targetOf = ({ subjects }: NewYearAnswers) => subjects[0].targetAverage;
  const upper = withGrade({ ...answersAfter(NINTH), subjects }, 12);
  expect(targetOf(upper)).toBe(11);
  expect(targetOf(withSystem(upper, 'deutschland'))).toBe(2);
  expect(targetOf(withSystem(upper, 'austria'))).toBeUndefined();
});

test('when class 13 is repeated, an imported timetable replaces the lessons at the same time', () => {
  const lesson = { subjectName: 'Mathematik', weekday: 1, start: '08:00', end: '08:45' };
  const lessons = [lesson, { ...lesson, weekday: 2 }];
  const repeated = answersAfter(UPPER, {}, 'repeat', 'q2-only');
  const imported = { ...lesson, subjectName: 'Physik' };
  const answers = { ...repeated, lastYear: { ...repeated, subjects: [], lessons } };
  const both = withoutReplacedLessons({ ...answers, lessons: [...lessons, imported] });
  expect(both.lessons).toEqual([lessons[1], imported]);
});
