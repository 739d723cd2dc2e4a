import {
  BACKGROUND_OPTIONS,
  type ChosenLook,
  isCurrentBackground,
  LOOK_PRESETS,
} from '#/shell/appearance/backgrounds.ts';
import { THEMES_IN_ORDER } from '#/shell/appearance/themes.ts';

/** Such as "Weltall" for a ready-made look, else "Ozean · Punkte". */
export function lookDisplayName(look: Omit<ChosenLook, 'homeEmojis'>): string {
  const { colorTheme, bgPattern, homeWallpaper } = look;
  const preset = LOOK_PRESETS.find(
    (other) =>
      other.colorTheme === colorTheme &&
      other.bgPattern === bgPattern &&
      other.homeWallpaper === homeWallpaper,
  );
  if (preset) return preset.name;

  const theme = THEMES_IN_ORDER.find(({ id }) => id === colorTheme)?.name ?? '';
  const background = BACKGROUND_OPTIONS.find((option) => isCurrentBackground(option, look));
  return background && background.label !== 'Keiner' ? `${theme} · ${background.label}` : theme;
}
