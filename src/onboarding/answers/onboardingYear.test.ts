import { expect, test } from 'vitest';
import type { SchoolType } from '#/data/model/records.ts';
import { DEFAULT_SETTINGS } from '#/data/model/settings.ts';
import {
  NO_ANSWERS,
  type OnboardingAnswers,
  withAbiturYear,
  withGrade,
  withRegion,
  withSchoolType,
} from './answers.ts';
import { buildOnboardingYear, onboardingGroups } from './onboardingYear.ts';

const OCTOBER = new Date(2025, 9, 5).getTime();
const BAVARIA = { country: 'DE', subdivision: 'DE-BY' } as const;

function pupil(schoolType: SchoolType | null, grade: number, oberG8 = false): OnboardingAnswers {
  const answers = withGrade(withSchoolType(withRegion(NO_ANSWERS, BAVARIA), schoolType), grade);
  return oberG8 ? withAbiturYear(answers, true) : answers;
}

function build(answers: OnboardingAnswers, time = OCTOBER) {
  return buildOnboardingYear(answers, [], null, undefined, time);
}

test.each([
  ['October', new Date(2025, 9, 5)],
  ['March', new Date(2026, 2, 5)],
])('in %s the school year began last September', (_month, date) => {
  const { year } = build(pupil('G', 9), date.getTime());
  expect([year.name, year.startDate]).toEqual(['2025/26', new Date(2025, 8, 1).getTime()]);
});

test.each<[who: string, answers: OnboardingAnswers, levels: number[], period: string]>([
  ['Gymnasium 12', pupil('G', 12), [12, 13], 'upper-12'],
  ['Gymnasium 12 with the Abitur after 12', pupil('G', 12, true), [11, 12], 'upper-13'],
  ['grade 13 at another school', pupil(null, 13), [12, 13], 'upper-13'],
])('an upper school has two years: %s', (_who, answers, levels, period) => {
  const { year, currentPeriod } = build(answers);
  expect(year).toMatchObject({ name: 'Oberstufe', oberstufe: true, oberstufeJahrgaenge: levels });
  expect(currentPeriod.kind).toBe(period);
});

test('FOS in Bavaria gives points in a regular year', () => {
  const { year, settings } = build({ ...pupil('F', 12), fachrichtung: ' Technik ' });
  expect([year.oberstufe, year.fachrichtung, settings.system]).toEqual([
    undefined,
    'Technik',
    'oberstufe',
  ]);
});

test('only grade 10 of a Realschule ends with its exams', () => {
  expect(build(pupil('R', 10)).year.abschluss).toBeDefined();
  expect(build(pupil('R', 9)).year.abschluss).toBeUndefined();
});

test('the settings take the answers and keep what the setup does not ask for', () => {
  const before = {
    ...DEFAULT_SETTINGS,
    id: 'app' as const,
    name: 'Mia',
    birthDate: '2010-03-14',
    averageDigits: 1,
    updatedAt: OCTOBER + 5,
  };
  const { settings } = buildOnboardingYear(pupil('G', 9), [], before, undefined, OCTOBER);
  expect(settings).toMatchObject({
    onboarded: true,
    birthDate: '2010-03-14',
    averageDigits: 1,
    classLevel: '9',
    schoolType: 'G',
    region: BAVARIA,
    updatedAt: OCTOBER + 6,
  });
  expect(settings).not.toHaveProperty('name');
});

test.each<[mode: OnboardingAnswers['schoolMode'], groups: object]>([
  ['class', { joinClass: true, classLetter: '', courseIds: [] }],
  ['upper', { joinClass: false, classLetter: null, courseIds: ['m1'] }],
  ['school', { joinClass: false, classLetter: null, courseIds: [] }],
])('what is joined with the school answer "%s"', (schoolMode, groups) => {
  const answers = { ...pupil('G', 9), schoolId: 'a', classLetter: '', courseIds: ['m1'] };
  expect(onboardingGroups({ ...answers, schoolMode })).toMatchObject({ schoolId: 'a', ...groups });
});
