import { useMemo } from 'react';
import { useActiveSchoolYear } from '#/data/hooks/useActiveSchoolYear.ts';
import { DEFAULT_GRADING_CONFIG } from '#/data/model/settings.ts';
import { useAppStore } from '#/data/store/store.ts';
import { gradingRules } from '../rules/gradingRules.ts';

/** How grades are counted and shown in the active school year. */
export function useGradingSettings() {
  const config = useAppStore((state) => state.settings?.gradingConfig ?? DEFAULT_GRADING_CONFIG);
  const schoolYear = useActiveSchoolYear();
  return {
    config: useMemo(() => gradingRules(config, schoolYear), [config, schoolYear]),
    /** How many decimals of an average are shown. */
    digits: useAppStore((state) => state.settings?.averageDigits ?? 2),
  };
}
