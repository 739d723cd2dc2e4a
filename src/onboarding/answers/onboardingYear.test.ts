import { expect, test } from 'vitest';
import type { SchoolType } from '#/data/model/records.ts';
import { DEFAULT_SETTINGS } from '#/data/model/settings.ts';
import { buildNewSchoolYear } from '#/data/years/newSchoolYear.ts';
import { withGrade, withRegion, withSchoolType } from '#/schools/yearSetup/yearAnswers.ts';
import { groupsOf } from '#/schools/yearSetup/yearInput.ts';
import { NO_ANSWERS, type OnboardingAnswers } from './answers.ts';
import { onboardingYearInput } from './onboardingYear.ts';

const BAVARIA = { country: 'DE', subdivision: 'DE-BY' } as const;
const inBavaria = withRegion({ ...NO_ANSWERS, startYear: 2025 }, BAVARIA);

function pupil(schoolType: SchoolType, grade: number): OnboardingAnswers {
  return withGrade(withSchoolType(inBavaria, schoolType), grade);
}

function build(answers: OnboardingAnswers) {
  const before = {
    ...DEFAULT_SETTINGS,
    id: 'app' as const,
    name: 'Mia',
    birthDate: '2010-03-14',
    averageDigits: 1,
    updatedAt: 5,
  };
  const input = { ...onboardingYearInput(answers), requestId: 'request' };
  return buildNewSchoolYear(input, [], before, undefined, 1);
}

test('a FOS in Bavaria grades in points, although its year is not one of the upper school', () => {
  const { year, settings } = build({ ...pupil('F', 12), fachrichtung: ' Technik ' });
  expect([year.oberstufe, year.fachrichtung, settings.system]).toEqual([
    undefined,
    'Technik',
    'oberstufe',
  ]);
});

test('only grade 10 of a Realschule ends with final exams', () => {
  expect(build(pupil('R', 10)).year.abschluss).toBeDefined();
  expect(build(pupil('R', 9)).year.abschluss).toBeUndefined();
});

test('an empty name removes the stored one, but an empty birth date does not', () => {
  const { settings } = build(pupil('G', 9));
  expect(settings).toMatchObject({
    onboarded: true,
    birthDate: '2010-03-14',
    averageDigits: 1,
    classLevel: '9',
    schoolType: 'G',
    region: BAVARIA,
  });
  expect(settings.updatedAt).toBeGreaterThan(5);
  expect(settings).not.toHaveProperty('name');
});

test.each<[mode: OnboardingAnswers['schoolMode'], groups: object]>([
  ['class', { joinClass: true, classLetter: '', courseIds: ['m1'] }],
  ['upper', { joinClass: false, classLetter: null, courseIds: ['m1'] }],
  ['school', { joinClass: false, classLetter: null, courseIds: ['m1'] }],
])('the class and courses that a pupil with the school mode "%s" joins', (schoolMode, groups) => {
  const answers = { ...pupil('G', 9), schoolId: 'a', classLetter: '', courseIds: ['m1'] };
  expect(groupsOf({ ...answers, schoolMode })).toMatchObject({ schoolId: 'a', ...groups });
});
