import { useLayoutEffect } from 'react';
import { DEFAULT_SETTINGS } from '#/data/model/settings.ts';
import { useAppStore } from '#/data/store/store.ts';
import { applyAppearance, applyThemeColors } from './appearance.ts';

/** The public pages look the same for everybody: light, in blue. */
export function useLandingLook(): void {
  const settings = useAppStore((state) => state.settings);

  // biome-ignore lint/correctness/useExhaustiveDependencies: new settings have shown their own look
  useLayoutEffect(() => {
    const root = document.documentElement;
    root.dataset.mode = 'light';
    // The colours follow the mode that stands already.
    applyThemeColors('ocean');
    // The page arrives in its look. A fade would restyle and repaint it in every frame of the load.
    root.classList.remove('theme-fading');
    root.classList.add('landing-active');

    return () => {
      root.classList.remove('landing-active');
      applyAppearance(useAppStore.getState().settings ?? { ...DEFAULT_SETTINGS, id: 'app' });
    };
  }, [settings]);
}
