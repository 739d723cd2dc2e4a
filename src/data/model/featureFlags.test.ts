import { expect, test } from 'vitest';
import { DEFAULT_FEATURE_FLAGS, type FeatureFlags, featureFlagsFromRows } from './featureFlags.ts';

const NO_AI = {
  cards: false,
  homework: false,
  test: false,
  grade: false,
  schedule: false,
  scribble: false,
};
const ALL_AI = {
  cards: true,
  homework: true,
  test: true,
  grade: true,
  schedule: true,
  scribble: true,
};

test.each<[rows: Record<string, boolean>, changed: Partial<FeatureFlags>]>([
  [{}, { ki: false, ai: NO_AI, parentConsent: false, social: true, feedback: true }],
  [{ ki: true }, { ki: true, ai: ALL_AI }],
  [
    { ki: true, ai_cards: false },
    { ki: true, ai: { ...ALL_AI, cards: false } },
  ],
  [{ ki: false, ai_cards: true }, {}],
  [{ homework_sharing: false }, { homeworkSharing: false }],
  [
    { social: false, friends: true, nudge: true },
    {
      social: false,
      friends: false,
      groups: false,
      homeworkSharing: false,
      scheduleShare: false,
      learningPresence: false,
      nudge: false,
    },
  ],
])('the rows %j change the default flags to %j', (rows, changed) => {
  const flags = featureFlagsFromRows(
    Object.entries(rows).map(([key, enabled]) => ({ key, enabled })),
  );
  expect(flags).toEqual({ ...DEFAULT_FEATURE_FLAGS, ...changed });
});
