import { useLayoutEffect } from 'react';
import { DEFAULT_SETTINGS } from '#/data/settings.ts';
import { useAppStore } from '#/data/store/store.ts';
import { applyAppearance, applyThemeColors } from '#/settings/appearance.ts';

/** The public pages look the same for everybody: light, in blue. */
export function useLandingLook(): void {
  useLayoutEffect(() => {
    const root = document.documentElement;
    root.dataset.mode = 'light';
    // The colours follow the mode that stands already.
    applyThemeColors('ocean');
    root.classList.add('landing-active');

    return () => {
      root.classList.remove('landing-active');
      const { settings } = useAppStore.getState();
      applyAppearance(settings ?? { ...DEFAULT_SETTINGS, id: 'app' });
    };
  }, []);
}
