import type { AppSettings } from '../model/settings.ts';
import { removeStored, writeStoredJson } from './deviceStorage.ts';

/** `prePaint.ts` reads the same key before the first paint. */
const STORED_THEME_KEY = 'merkheft:settings';

/** Stores the light or dark mode for the next start, and none of the other settings. */
export function rememberStoredTheme(theme: AppSettings['theme']): void {
  writeStoredJson(STORED_THEME_KEY, { theme });
}

export function forgetStoredTheme(): void {
  removeStored(STORED_THEME_KEY);
}
