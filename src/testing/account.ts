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

/** On the app's origin, but without the app, which would start twice. */
export const NO_APP = '/robots.txt';

interface Session {
  user: { id: string };
  /** In seconds, as is the time at which it runs out. */
  expires_in: number;
  expires_at?: number;
}

interface Login {
  /** Of an account that exists; without it, there will be a new one. */
  email?: string;
  /** An interrupted setup, as `setupAt` makes it; the app goes on there. */
  setup?: OnboardingDraft;
}

/**
 * The app on a device that is signed in, as `startSignedIn` leaves it. The screens for that have
 * tests of their own.
 */
export async function openSignedIn({
  path,
  email,
  setup,
  ...options
}: AppPageOptions & Login = {}) {
  const page = await openApp({ ...options, path: NO_APP });
  return { page, ...(await startSignedIn(page, { path, email, setup })) };
}

/** Restarts the app with a login, and waits until device and account agree. */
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

/** Whether the device's planner belongs to the account, which holds all of its records. */
function isInStep(userId: string): boolean {
  const isOwner = localStorage.getItem('pultino:planner_owner') === userId;
  return isOwner && localStorage.getItem('pultino:planner_unsent') === null;
}
