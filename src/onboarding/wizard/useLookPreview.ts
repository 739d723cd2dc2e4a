import { useEffect } from 'react';
import { DEFAULT_SETTINGS } from '#/data/model/settings.ts';
import { useAppStore } from '#/data/store/store.ts';
import { applyAppearance } from '#/shell/appearance/appearance.ts';
import { onAccentColor, readAccentFill } from '#/shell/setup/onAccent.ts';
import type { OnboardingAnswers } from '../answers/answers.ts';

/** Shows the chosen look on the page before it is stored. */
export function useLookPreview(answers: OnboardingAnswers): void {
  const { colorTheme, themeMode, bgPattern, homeWallpaper, homeEmojis } = answers;
  // Every change of the settings applies the stored look, so the chosen one is applied again.
  const settings = useAppStore((state) => state.settings);

  useEffect(() => {
    const look = { colorTheme, theme: themeMode, bgPattern, homeWallpaper, homeEmojis };
    applyAppearance({ ...DEFAULT_SETTINGS, ...settings, ...look, id: 'app' });
    const { style } = document.documentElement;
    style.setProperty('--on-accent', onAccentColor(readAccentFill()));
    return () => void style.removeProperty('--on-accent');
  }, [settings, colorTheme, themeMode, bgPattern, homeWallpaper, homeEmojis]);
}
