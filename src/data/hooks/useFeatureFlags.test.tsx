import { renderHook } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import type { AppSettings } from '../model/settings.ts';
import { useAiFeatures } from './useFeatureFlags.ts';

const { useAppStore } = await vi.hoisted(async () => {
  const { create } = await import('zustand');
  return {
    useAppStore: create<{ settings: Partial<AppSettings> | null }>(() => ({ settings: null })),
  };
});
vi.mock('../store/store.ts', () => ({ useAppStore }));

vi.mock('../services/featureFlagService.ts', async () => {
  const { featureFlagsFromRows } = await import('../model/featureFlags.ts');
  const flags = featureFlagsFromRows([
    { key: 'ki', enabled: true },
    { key: 'ai_grade', enabled: false },
  ]);
  return { knownFeatureFlags: () => flags, fetchFeatureFlags: async () => flags };
});

test.each<[settings: Partial<AppSettings> | null, cards: boolean, grade: boolean]>([
  [null, true, false],
  [{ aiEnabled: true, aiFeatures: { test: false, grade: true } }, true, false],
  [{ aiEnabled: true, aiFeatures: { cards: false } }, false, false],
  [{ aiEnabled: false, aiFeatures: { cards: true } }, false, false],
])('settings %j, `ai_grade` off for everybody: cards %j, grade %j', (settings, cards, grade) => {
  useAppStore.setState({ settings });
  expect(renderHook(useAiFeatures).result.current).toMatchObject({ cards, grade });
});
