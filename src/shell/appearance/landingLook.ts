import type { AppSettings } from '#/data/model/settings.ts';
import { applyAppearance, applyThemeColors } from './appearance.ts';

/** The public pages are light and blue, whatever theme the pupil has chosen. */
export function showLandingLook(): void {
  const root = document.documentElement;
  root.dataset.mode = 'light';
  // Reads the mode from the page, so the mode must be set before.
  applyThemeColors('ocean');
  // No fade: it would restyle and repaint the page in every frame while it loads.
  root.classList.remove('theme-fading');
  root.classList.add('landing-active');
}

/** Shows the look of these settings again. */
export function endLandingLook(settings: AppSettings | null): void {
  document.documentElement.classList.remove('landing-active');
  if (settings) applyAppearance(settings);
}
