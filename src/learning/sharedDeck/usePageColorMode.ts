import { useLayoutEffect, useState } from 'react';
import { useAppStore } from '#/data/store/store.ts';
import { applyAppearance, resolveThemeMode } from '#/shell/appearance/appearance.ts';

/** Light or dark for this page alone: it starts as the device is, and nothing is stored. */
export function usePageColorMode(): { isDark: boolean; toggle: () => void } {
  const [mode, setMode] = useState(() => resolveThemeMode('auto'));
  const settings = useAppStore((state) => state.settings);

  // Runs again after new settings, because the app has applied their theme.
  useLayoutEffect(() => {
    if (settings) return applyAppearance({ ...settings, theme: mode });
    document.documentElement.dataset.mode = mode;
    document.documentElement.style.colorScheme = mode;
  }, [settings, mode]);
  useLayoutEffect(() => restoreAppearance, []);

  return { isDark: mode === 'dark', toggle: () => setMode(mode === 'dark' ? 'light' : 'dark') };
}

function restoreAppearance(): void {
  const { settings } = useAppStore.getState();
  if (settings) applyAppearance(settings);
}
