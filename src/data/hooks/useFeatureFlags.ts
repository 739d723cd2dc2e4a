import { useEffect, useMemo, useState } from 'react';
import { AI_FEATURE_KEYS, type FeatureFlags } from '../model/featureFlags.ts';
import type { AiFeatureKey, AppSettings } from '../model/settings.ts';
import { fetchFeatureFlags, knownFeatureFlags } from '../services/featureFlagService.ts';
import { useAppStore } from '../store/store.ts';

type AiFeatures = FeatureFlags['ai'];

/** The flags of the backend's last response, or the defaults; updated after a new response. */
export function useFeatureFlags(): FeatureFlags {
  const [flags, setFlags] = useState(knownFeatureFlags);
  useEffect(() => void fetchFeatureFlags().then(setFlags), []);
  return flags;
}

/** Which AI features the operators offer and the pupil has not switched off. */
export function useAiFeatures(): AiFeatures {
  const { ai } = useFeatureFlags();
  const aiEnabled = useAppStore((state) => state.settings?.aiEnabled);
  const aiFeatures = useAppStore((state) => state.settings?.aiFeatures);
  return useMemo(() => chosenFeatures(ai, { aiEnabled, aiFeatures }), [ai, aiEnabled, aiFeatures]);
}

/** As `useAiFeatures`, but fetches the flags first. */
export async function fetchAiFeatures(): Promise<AiFeatures> {
  const { ai } = await fetchFeatureFlags();
  return chosenFeatures(ai, useAppStore.getState().settings ?? {});
}

function chosenFeatures(
  offered: AiFeatures,
  { aiEnabled, aiFeatures }: Partial<Pick<AppSettings, 'aiEnabled' | 'aiFeatures'>>,
): AiFeatures {
  const isOn = (key: AiFeatureKey) =>
    offered[key] && aiEnabled !== false && aiFeatures?.[key] !== false;
  return Object.fromEntries(AI_FEATURE_KEYS.map((key) => [key, isOn(key)])) as AiFeatures;
}
