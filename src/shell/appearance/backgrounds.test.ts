import { expect, test } from 'vitest';
import {
  BACKGROUND_OPTIONS,
  type ChosenLook,
  isCurrentBackground,
  isCurrentLook,
  LOOK_PRESETS,
} from './backgrounds.ts';

const chosen: ChosenLook = {
  colorTheme: 'midnight',
  bgPattern: 'none',
  homeWallpaper: 'emojiRings',
  homeEmojis: '🚀🪐✨',
};

test.each<[rule: string, current: Partial<ChosenLook>, look: string[], background: string]>([
  ['a ready-made look', {}, ['Weltall'], 'Emoji-Ringe'],
  ['other emojis make it another look', { homeEmojis: '🐸' }, [], 'Emoji-Ringe'],
  [
    'a look without emojis asks for none',
    { colorTheme: 'ocean', homeWallpaper: 'none', bgPattern: 'grid' },
    ['College-Block'],
    'Karo',
  ],
  [
    'a wallpaper hides a pattern that was left behind',
    { bgPattern: 'grid' },
    ['Weltall'],
    'Emoji-Ringe',
  ],
])('%s', (_rule, fields, look, background) => {
  const current = { ...chosen, ...fields };
  const currentLooks = LOOK_PRESETS.filter((preset) => isCurrentLook(preset, current));
  const backgrounds = BACKGROUND_OPTIONS.filter((option) => isCurrentBackground(option, current));
  expect(currentLooks.map(({ name }) => name)).toEqual(look);
  expect(backgrounds.map(({ label }) => label)).toEqual([background]);
});
