import { beforeEach, expect, test, vi } from 'vitest';
import { setClock } from '#/data/base/clock.ts';
import { NO_ANSWERS } from './answers.ts';
import { readOnboardingDraft, saveOnboardingDraft } from './onboardingDraft.ts';

const DAY_MS = 86_400_000;
const KEY = 'onboarding_pending';

const stored = new Map<string, string>();
let freeCharacters = Number.POSITIVE_INFINITY;
vi.stubGlobal('localStorage', {
  getItem: (key: string) => stored.get(key) ?? null,
  removeItem: (key: string) => stored.delete(key),
  setItem(key: string, text: string) {
    if (text.length > freeCharacters) throw new DOMException('full', 'QuotaExceededError');
    stored.set(key, text);
  },
});

beforeEach(() => {
  stored.clear();
  freeCharacters = Number.POSITIVE_INFINITY;
  setClock(0);
});

test.each([
  [29, 'grade'],
  [30, undefined],
])('a draft is removed after 30 days: after %s, the step is %s', (days, stepKey) => {
  saveOnboardingDraft({ ...NO_ANSWERS, gradeLevel: 9 }, 'grade');
  expect(readOnboardingDraft(days * DAY_MS)?.stepKey).toBe(stepKey);
  expect(stored.has(KEY)).toBe(stepKey !== undefined);
});

test('when the storage is full, the draft is stored without the picture', () => {
  freeCharacters = 5000;
  saveOnboardingDraft({ ...NO_ANSWERS, name: 'Lena', avatar: 'x'.repeat(5000) }, 'birthday');
  expect(readOnboardingDraft()).toMatchObject({ name: 'Lena', avatar: '', stepKey: 'birthday' });
});

test('an answer that only some pupils give is kept', () => {
  const gradingProfile = { mode: 'all-equal', largeWeight: 2 } as const;
  saveOnboardingDraft({ ...NO_ANSWERS, gradingProfile }, 'grading');
  expect(readOnboardingDraft()).toMatchObject({ gradingProfile });
});

test.each(['{', 'null', '[]', '"text"', '{"stepKey":"grade"}'])(
  'a draft that is unreadable or does not say when it was saved is removed: %s',
  (text) => {
    stored.set(KEY, text);
    // Such a draft counts as saved in 1970, so it is always too old.
    expect(readOnboardingDraft(31 * DAY_MS)).toBeNull();
    expect(stored.has(KEY)).toBe(false);
  },
);

test('stored answers of an unexpected type are asked for again', () => {
  const draft = {
    savedAt: 0,
    stepKey: 3,
    name: 'Lena',
    subjects: null,
    region: 'DE',
    schoolType: 7,
  };
  stored.set(KEY, JSON.stringify(draft));
  const { subjects, region, schoolType } = NO_ANSWERS;
  expect(readOnboardingDraft()).toMatchObject({ name: 'Lena', subjects, region, schoolType });
});
