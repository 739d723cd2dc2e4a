import { DEFAULT_GRADING_CONFIG } from '#/data/model/settings.ts';
import { useAppStore } from '#/data/store/store.ts';

/** How the pupil wants grades to be counted and shown. */
export function useGradingSettings() {
  return {
    config: useAppStore((state) => state.settings?.gradingConfig ?? DEFAULT_GRADING_CONFIG),
    /** The decimals of an average. */
    digits: useAppStore((state) => state.settings?.averageDigits ?? 2),
    trendThreshold: useAppStore((state) => state.settings?.trendThreshold ?? 0.2),
  };
}
