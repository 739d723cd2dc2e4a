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
  ['a look is marked when everything in it is set', {}, ['Weltall'], 'Emoji-Ringe'],
  ['with other emojis, no look is marked', { homeEmojis: '🐸' }, [], 'Emoji-Ringe'],
  [
    'a look without emojis is marked whatever emojis the pupil has',
    { colorTheme: 'ocean', homeWallpaper: 'none', bgPattern: 'grid' },
    ['College-Block'],
    'Karo',
  ],
  [
    'a wallpaper hides a pattern that is still set',
    { bgPattern: 'grid' },
    ['Weltall'],
    'Emoji-Ringe',
  ],
])('the background and the marked look: %s', (_rule, fields, look, background) => {
  const current = { ...chosen, ...fields };
  const currentLooks = LOOK_PRESETS.filter((preset) => isCurrentLook(preset, current));
  const backgrounds = BACKGROUND_OPTIONS.filter((option) => isCurrentBackground(option, current));
  expect(currentLooks.map(({ name }) => name)).toEqual(look);
  expect(backgrounds.map(({ label }) => label)).toEqual([background]);
});
