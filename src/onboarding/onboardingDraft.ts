import { now } from '#/data/clock.ts';
import { readStoredJson, removeStored, writeStoredJson } from '#/data/deviceStorage.ts';
import { NO_ANSWERS, type OnboardingAnswers } from './answers.ts';
import type { OnboardingStep } from './onboardingSteps.ts';

/** An interrupted setup, kept on the device. */
export interface OnboardingDraft extends OnboardingAnswers {
  /** Where to go on; drafts of older versions have other keys. */
  stepKey: string;
  /** In epoch milliseconds. */
  savedAt: number;
}

const ONBOARDING_DRAFT_KEY = 'onboarding_pending';
const ONBOARDING_DRAFT_MAX_AGE = 720 * 60 * 60 * 1000;

/** Null without a draft, and for one that is too old or cannot be read, which is removed. */
export function readOnboardingDraft(time = now()): OnboardingDraft | null {
  const stored: Record<string, unknown> = Object(readStoredJson(ONBOARDING_DRAFT_KEY));
  const savedAt = typeof stored.savedAt === 'number' ? stored.savedAt : 0;
  if (time - savedAt < ONBOARDING_DRAFT_MAX_AGE) {
    return { ...restoredAnswers(stored), stepKey: String(stored.stepKey ?? ''), savedAt };
  }
  clearOnboardingDraft();
  return null;
}

/** Where the storage is full, the picture stays behind. */
export function saveOnboardingDraft(answers: OnboardingAnswers, stepKey: OnboardingStep): void {
  const draft: OnboardingDraft = { ...answers, stepKey, savedAt: now() };
  if (!writeStoredJson(ONBOARDING_DRAFT_KEY, draft)) {
    writeStoredJson(ONBOARDING_DRAFT_KEY, { ...draft, avatar: '' });
  }
}

export function clearOnboardingDraft(): void {
  removeStored(ONBOARDING_DRAFT_KEY);
}

/** An answer that an older version did not know, or kept in another form, is asked for again. */
function restoredAnswers(stored: Record<string, unknown>): OnboardingAnswers {
  const answers = Object.entries(NO_ANSWERS).map(([key, unanswered]) => {
    const value = stored[key];
    const isAnswer = unanswered === null ? typeof value === 'string' : isAlike(value, unanswered);
    return [key, isAnswer ? value : unanswered];
  });
  return Object.fromEntries(answers) as OnboardingAnswers;
}

function isAlike(value: unknown, other: unknown): boolean {
  return (
    value !== null && typeof value === typeof other && Array.isArray(value) === Array.isArray(other)
  );
}
