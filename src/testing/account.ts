import type { Page } from 'playwright-core';
import { now } from '#/data/base/clock.ts';
import { SESSION_KEY } from '#/data/clients/backend.ts';
import { NO_ANSWERS, type OnboardingAnswers } from '#/onboarding/answers/answers.ts';
import type { OnboardingDraft } from '#/onboarding/answers/onboardingDraft.ts';
import type { OnboardingStep } from '#/onboarding/answers/onboardingSteps.ts';
import { withOwnSubject } from '#/schools/yearSetup/yearAnswers.ts';
import { ANON_KEY } from '../../backend/local/tokens.ts';
import type { AppPageOptions } from '../../scripts/appPage.ts';
import { openApp } from './browser.ts';
import { birthDateAt, newAddress, PASSWORD } from './wayIn.ts';

/** An address on the app's origin that starts no app, so that a test can fill the storage first. */
export const NO_APP = '/robots.txt';

interface Session {
  user: { id: string };
  /** The lifetime in seconds; `expires_at` is in seconds, too. */
  expires_in: number;
  expires_at?: number;
}

interface Login {
  /** The address of an existing account; by default, a new one is created. */
  email?: string;
  /** An interrupted setup, made by `setupAt`, which the app continues. */
  setup?: OnboardingDraft;
}

/** Opens the app already signed in; the screens for signing in have tests of their own. */
export async function openSignedIn({
  path,
  email,
  setup,
  ...options
}: AppPageOptions & Login = {}) {
  const page = await openApp({ ...options, path: NO_APP });
  return { page, ...(await startSignedIn(page, { path, email, setup })) };
}

/** Restarts the app signed in, and waits until the account has all records of the device. */
export async function startSignedIn(
  page: Page,
  { path = '/', email, setup }: Login & { path?: string } = {},
) {
  const address = email ?? newAddress();
  const request = email ? 'token?grant_type=password' : 'signup';
  const session = await askForSession(page, request, address);
  const stored = { [SESSION_KEY]: session, ...(setup && { onboarding_pending: setup }) };
  await page.evaluate((entries) => {
    for (const [key, value] of Object.entries(entries)) {
      localStorage.setItem(key, JSON.stringify(value));
    }
  }, stored);
  await page.goto(path);
  await page.waitForFunction(isInStep, session.user.id);
  return { email: address, userId: session.user.id };
}

/** The setup of Lena, class 9 of a Gymnasium in Bavaria, interrupted at this step. */
export function setupAt(
  stepKey: OnboardingStep,
  subjects: string[] = [],
  answers: Partial<OnboardingAnswers> = {},
): OnboardingDraft {
  const lena: OnboardingAnswers = {
    ...NO_ANSWERS,
    name: 'Lena',
    birthDate: birthDateAt(15),
    region: { country: 'DE', subdivision: 'DE-BY' },
    schoolMode: 'none',
    schoolType: 'G',
    gradeLevel: 9,
    ...answers,
  };
  return { ...subjects.reduce(withOwnSubject<OnboardingAnswers>, lena), stepKey, savedAt: now() };
}

/** Returns the address of the new account; the page stays signed out. */
export async function createAccount(page: Page): Promise<string> {
  const email = newAddress();
  await askForSession(page, 'signup', email);
  return email;
}

async function askForSession(page: Page, request: string, email: string): Promise<Session> {
  const answer = await page.request.post(`/auth/v1/${request}`, {
    headers: { apikey: ANON_KEY },
    data: { email, password: PASSWORD },
    failOnStatusCode: true,
  });
  const session: Session = await answer.json();
  return { ...session, expires_at: Math.floor(now() / 1000) + session.expires_in };
}

/** Whether the device's planner belongs to the account and has been uploaded completely. */
function isInStep(userId: string): boolean {
  const isOwner = localStorage.getItem('pultino:planner_owner') === userId;
  return isOwner && localStorage.getItem('pultino:planner_unsent') === null;
}
