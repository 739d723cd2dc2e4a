import { useEffect, useMemo, useState } from 'react';
import { AI_FEATURE_KEYS, type FeatureFlags } from '../model/featureFlags.ts';
import type { AiFeatureKey } from '../model/settings.ts';
import { fetchFeatureFlags, knownFeatureFlags } from '../services/featureFlagService.ts';
import { useAppStore } from '../store/store.ts';

/** The flags known so far; a fresh answer shows as soon as it is there. */
export function useFeatureFlags(): FeatureFlags {
  const [flags, setFlags] = useState(knownFeatureFlags);
  useEffect(() => void fetchFeatureFlags().then(setFlags), []);
  return flags;
}

/** Which AI features the operators offer and the pupil has not switched off. */
export function useAiFeatures(): Record<AiFeatureKey, boolean> {
  const { ai } = useFeatureFlags();
  const isEnabled = useAppStore((state) => state.settings?.aiEnabled !== false);
  const choices = useAppStore((state) => state.settings?.aiFeatures);

  return useMemo(() => {
    const isOn = (key: AiFeatureKey) => ai[key] && isEnabled && choices?.[key] !== false;
    const features = AI_FEATURE_KEYS.map((key) => [key, isOn(key)]);
    return Object.fromEntries(features) as Record<AiFeatureKey, boolean>;
  }, [ai, isEnabled, choices]);
}
