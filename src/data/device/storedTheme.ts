import type { AppSettings } from '../model/settings.ts';
import { removeStored, writeStoredJson } from './deviceStorage.ts';

/** The script in the page's head reads it before the first paint. */
const STORED_THEME_KEY = 'merkheft:settings';

/** Keeps light or dark, and nothing else of the settings, for the next start. */
export function rememberStoredTheme(theme: AppSettings['theme']): void {
  writeStoredJson(STORED_THEME_KEY, { theme });
}

export function forgetStoredTheme(): void {
  removeStored(STORED_THEME_KEY);
}
