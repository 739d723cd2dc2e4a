import { useMemo } from 'react';
import { useActiveSchoolYear } from '#/data/hooks/useActiveSchoolYear.ts';
import { DEFAULT_SETTINGS } from '#/data/model/settings.ts';
import { useAppStore } from '#/data/store/store.ts';
import { gradingSettings } from '../rules/gradingRules.ts';

/** How grades are counted and shown in the active school year. */
export function useGradingSettings() {
  const settings = useAppStore((state) => state.settings ?? DEFAULT_SETTINGS);
  const schoolYear = useActiveSchoolYear();
  return {
    config: useMemo(() => gradingSettings(settings, schoolYear), [settings, schoolYear]),
    /** How many decimals of an average are shown. */
    digits: settings.averageDigits,
  };
}
