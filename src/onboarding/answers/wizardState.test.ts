import { expect, test } from 'vitest';
import { withSchool, withSchoolType } from '#/schools/yearSetup/yearAnswers.ts';
import { NO_ANSWERS, type OnboardingAnswers } from './answers.ts';
import type { OnboardingDraft } from './onboardingDraft.ts';
import { groupShares, type OnboardingStep } from './onboardingSteps.ts';
import {
  goBack,
  goForward,
  openMode,
  openWizard,
  withAccount,
  withoutAccount,
} from './wizardState.ts';

const KNOWN = { region: { country: 'DE', subdivision: 'DE-BY' }, gradeLevel: 9 } as const;

function draft(stepKey: string, answers: Partial<OnboardingAnswers> = {}): OnboardingDraft {
  return { ...NO_ANSWERS, ...KNOWN, ...answers, stepKey, savedAt: 1 };
}

/** Goes through the setup and returns all its steps. */
function wayOf(answers: Partial<OnboardingAnswers>): OnboardingStep[] {
  let state = openWizard(draft('account', answers));
  const way: OnboardingStep[] = [state.step];
  while (state.step !== 'done') {
    state = goForward(state);
    way.push(state.step);
  }
  return way;
}

test('the steps without an account', () => {
  expect(wayOf({ noAccount: true })).toEqual([
    'account',
    'name',
    'birthday',
    'region',
    'schoolType',
    'grade',
    'grading',
    'subjects',
    'look',
    'mode',
    'done',
  ]);
});

const bavarian = { id: 'a', name: 'A', regionSubdivision: 'DE-BY' };

test.each<[rule: string, answers: OnboardingAnswers, step: OnboardingStep, isShown: boolean]>([
  [
    'the region is not asked for when the state of the school is known',
    withSchool(NO_ANSWERS, bavarian),
    'region',
    false,
  ],
  [
    'the region is asked for when the state of the school is unknown',
    withSchool(NO_ANSWERS, { ...bavarian, regionSubdivision: null }),
    'region',
    true,
  ],
  ['FOS asks for the specialisation', withSchoolType(NO_ANSWERS, 'F'), 'fachrichtung', true],
  ['a Gymnasium has no specialisation', withSchoolType(NO_ANSWERS, 'G'), 'fachrichtung', false],
  ['with an account, the school is asked for', NO_ANSWERS, 'school', true],
])('%s', (_rule, answers, step, isShown) => {
  expect(wayOf(answers).includes(step)).toBe(isShown);
});

test.each<[stepKey: string, noAccount: boolean, step: OnboardingStep, resumes: string | null]>([
  ['grade', false, 'account', 'grade'],
  ['grade', true, 'grade', null],
  ['account', false, 'account', null],
  // Keys of older versions.
  ['profile', true, 'name', null],
  ['welcome', true, 'account', null],
  ['design', true, 'look', null],
])('a setup left at %s (account skipped: %s) opens at %s', (key, noAccount, step, resumes) => {
  const state = openWizard(draft(key, { noAccount }));
  expect([state.step, state.resumeStep, state.canRestart]).toEqual([step, resumes, true]);
});

test.each<[missing: string, answers: Partial<OnboardingAnswers>, step: OnboardingStep]>([
  ['the state', { region: { country: 'DE' }, gradeLevel: null }, 'region'],
  ['the grade level', { gradeLevel: null }, 'grade'],
])('without %s, a setup left at a later step reopens at that question', (_what, answers, step) => {
  expect(openWizard(draft('look', { ...answers, noAccount: true })).step).toBe(step);
});

test('a setup left before the first unanswered question reopens where it was left', () => {
  expect(openWizard(draft('name', { gradeLevel: null, noAccount: true })).step).toBe('name');
});

test('a setup left at an unknown step starts again and keeps its answers', () => {
  const state = openWizard(draft('gone', { name: 'Lena' }));
  expect(state).toMatchObject({ step: 'account', canRestart: false, isRestored: false });
  expect(state.answers.name).toBe('Lena');
});

test('after signing in, the setup continues at the step where it was interrupted', () => {
  const resumed = withAccount(openWizard(draft('grade')));
  expect(resumed).toMatchObject({ step: 'grade', resumeStep: null, canRestart: false });
  expect(goBack(resumed)?.step).toBe('schoolType');
});

test('a pupil who skips the account and signs in later is asked for the school', () => {
  const skipped = withoutAccount(openWizard(null));
  expect(skipped.answers).toMatchObject({ noAccount: true, schoolMode: 'none' });
  const returned = goBack(skipped);
  expect(returned?.step).toBe('account');
  expect(returned && withAccount(returned).answers).toEqual(NO_ANSWERS);
});

test('going back closes the open screen of a step first; at the first step, it then leaves the setup', () => {
  const opened = openMode(openWizard(null), 'email');
  const closed = goBack(opened);
  expect(closed).toMatchObject({ step: 'account', mode: null, direction: 'back' });
  expect(closed && goBack(closed)).toBeNull();
});

test.each<[step: OnboardingStep, shares: number[]]>([
  ['name', [1, 0.25, 0, 0, 0, 0]],
  ['schoolType', [1, 1, 0.625, 0, 0, 0]],
  ['done', [1, 1, 1, 1, 1, 1]],
])('the progress of each group of steps at the step %s', (step, shares) => {
  expect(groupShares(step, NO_ANSWERS)).toEqual(shares);
});
