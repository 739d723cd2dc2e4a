import type { AppSettings } from '#/data/model/settings.ts';
import type { ThemeId } from './themes.ts';

type BgPattern = AppSettings['bgPattern'];
export type HomeWallpaper = AppSettings['homeWallpaper'];

/** What is behind every page: a pattern or a wallpaper, never both. */
export interface Background {
  bgPattern: BgPattern;
  homeWallpaper: HomeWallpaper;
}

export interface BackgroundOption extends Background {
  label: string;
}

/** A ready-made look. */
export interface Look extends Background {
  name: string;
  colorTheme: ThemeId;
  /** Empty when the look leaves the pupil's emojis as they are. */
  homeEmojis: string;
}

export const BACKGROUND_OPTIONS: readonly BackgroundOption[] = [
  { label: 'Keiner', bgPattern: 'none', homeWallpaper: 'none' },
  { label: 'Karo', bgPattern: 'grid', homeWallpaper: 'none' },
  { label: 'Liniert', bgPattern: 'lines', homeWallpaper: 'none' },
  { label: 'Punkte', bgPattern: 'dots', homeWallpaper: 'none' },
  { label: 'Tafel', bgPattern: 'chalk', homeWallpaper: 'none' },
  { label: 'Formeln', bgPattern: 'formulas', homeWallpaper: 'none' },
  { label: 'Fächer', bgPattern: 'none', homeWallpaper: 'subjects' },
  { label: 'Emoji-Ringe', bgPattern: 'none', homeWallpaper: 'emojiRings' },
  { label: 'Emoji-Raster', bgPattern: 'none', homeWallpaper: 'emojiGrid' },
  { label: 'Foto', bgPattern: 'none', homeWallpaper: 'photo' },
];

export const LOOK_PRESETS: readonly Look[] = [
  patternLook('College-Block', 'ocean', 'grid'),
  wallpaperLook('Stundenplan', 'petrol', 'subjects'),
  wallpaperLook('Weltall', 'midnight', 'emojiRings', '🚀🪐✨'),
  patternLook('Tafel', 'sage', 'chalk'),
  patternLook('Mathe', 'violet', 'formulas'),
  wallpaperLook('Café', 'latte', 'emojiGrid', '☕🥐📖'),
  wallpaperLook('Strand', 'coast', 'emojiRings', '🌊🐚\u{2600}\u{FE0F}'),
  wallpaperLook('Sakura', 'sakura', 'emojiRings', '🌸🍡🌸'),
  patternLook('Herbst', 'copper', 'lines'),
  patternLook('Fokus', 'graphite', 'none'),
];

export type ChosenLook = Background & Pick<AppSettings, 'colorTheme' | 'homeEmojis'>;

export function isCurrentBackground(option: Background, current: Background): boolean {
  if (current.homeWallpaper !== 'none') return option.homeWallpaper === current.homeWallpaper;
  return option.homeWallpaper === 'none' && option.bgPattern === current.bgPattern;
}

export function isCurrentLook(look: Look, current: ChosenLook): boolean {
  return (
    look.colorTheme === current.colorTheme &&
    isCurrentBackground(look, current) &&
    (look.homeEmojis === '' || look.homeEmojis === current.homeEmojis)
  );
}

function patternLook(name: string, colorTheme: ThemeId, bgPattern: BgPattern): Look {
  return { name, colorTheme, bgPattern, homeWallpaper: 'none', homeEmojis: '' };
}

function wallpaperLook(
  name: string,
  colorTheme: ThemeId,
  homeWallpaper: HomeWallpaper,
  homeEmojis = '',
): Look {
  return { name, colorTheme, bgPattern: 'none', homeWallpaper, homeEmojis };
}
