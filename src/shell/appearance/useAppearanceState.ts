import { DEFAULT_SETTINGS } from '#/data/model/settings.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useMediaQuery } from '../hooks/useMediaQuery.ts';
import { currentColorMode, DARK_SCHEME_QUERY } from './appearance.ts';
import { type Background, isCurrentBackground } from './backgrounds.ts';
import { applyColorStyle, resolveThemePalette } from './palette.ts';
import type { ThemePreset } from './themes.ts';
import { useStoredWallpaperPhoto } from './useWallpaperPhoto.ts';

/** What the controls and previews of the appearance settings show and change. */
export function useAppearanceState() {
  const settings = useAppStore((state) => state.settings) ?? DEFAULT_SETTINGS;
  const subjects = useAppStore((state) => state.subjects);
  const apply = useAppStore((state) => state.setSettings);
  const photo = useStoredWallpaperPhoto();

  const { colorTheme, customHue, bgPattern, homeWallpaper, homeEmojis } = settings;
  // Renders again when the device switches between light and dark. The page has switched before
  // that, so `currentColorMode` returns the new mode.
  useMediaQuery(DARK_SCHEME_QUERY);
  const mode = currentColorMode();
  const dark = mode === 'dark';
  const colorStyle = settings.colorStyle ?? 'normal';
  const background = { bgPattern: bgPattern ?? 'none', homeWallpaper: homeWallpaper ?? 'none' };
  const styled = (preset: ThemePreset) => applyColorStyle(preset, colorStyle, mode);

  return {
    settings,
    subjects,
    photo,
    dark,
    intensity: settings.bgIntensity ?? 'medium',
    colorStyle,
    styled,
    current: {
      ...background,
      palette: styled(resolveThemePalette(colorTheme, customHue, dark)),
      homeEmojis: homeEmojis ?? '',
    },
    isActiveBackground: (option: Background) => isCurrentBackground(option, background),
    apply,
  };
}
