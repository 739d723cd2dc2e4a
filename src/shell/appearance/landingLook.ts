import { type AppSettings, DEFAULT_SETTINGS } from '#/data/model/settings.ts';
import { applyAppearance, applyThemeColors } from './appearance.ts';

/** The public pages look the same for everybody: light, in blue. */
export function showLandingLook(): void {
  const root = document.documentElement;
  root.dataset.mode = 'light';
  // The colours follow the mode that stands already.
  applyThemeColors('ocean');
  // The page arrives in its look. A fade would restyle and repaint it in every frame of the load.
  root.classList.remove('theme-fading');
  root.classList.add('landing-active');
}

/** Shows the pupil's own look again, without settings the default one. */
export function endLandingLook(settings: AppSettings | null): void {
  document.documentElement.classList.remove('landing-active');
  applyAppearance(settings ?? { ...DEFAULT_SETTINGS, id: 'app' });
}
