/*
 * Checks how typed text is split into emojis, where the glyphs and icons of the wallpapers are
 * placed, and that typed markup is escaped in the drawing.
 */
import { expect, test } from 'vitest';
import {
  EMOJI_GRID,
  EMOJI_RINGS,
  emojiGridBackground,
  SUBJECT_CELLS,
  splitEmojis,
  wallpaperEmojis,
} from './wallpapers.ts';

test.each([
  ['a fourth emoji is dropped', '🚀🚀🚀🚀', ['🚀', '🚀', '🚀']],
  ['a flag is one sign', '🇩🇪 🇦🇹', ['🇩🇪', '🇦🇹']],
  ['a family is one sign', '👨‍👩‍👧🐕', ['👨‍👩‍👧', '🐕']],
  ['blanks are no emojis', ' \n ', []],
])('splitEmojis: %s', (_rule, text, emojis) => {
  expect(splitEmojis(text)).toEqual(emojis);
});

test('without emojis the wallpaper shows books, a pencil and a star', () => {
  expect(wallpaperEmojis('  ')).toEqual(['📚', '\u{270F}\u{FE0F}', '⭐']);
});

test('the eight rings contain 188 emojis, and each ring starts with the next emoji', () => {
  // Rounded, because sine and cosine leave tiny errors in the radius that would split a ring into
  // several groups.
  const sizes = Map.groupBy(EMOJI_RINGS, ({ x, y }) => Math.round(Math.hypot(x, y)));
  expect([...sizes.values()].map((ring) => ring.length)).toEqual([1, 5, 11, 17, 25, 34, 41, 54]);
  expect([...sizes.values()].map((ring) => ring[0].index)).toEqual([0, 1, 2, 3, 4, 5, 6, 7]);
});

test('an item that crosses the edge of a tile continues on the opposite side', () => {
  expect(EMOJI_GRID.filter(({ y }) => y === 90).map(({ x }) => x)).toEqual([60, 120, 180, 0]);
  // The fourth icon is at 282 and reaches 20 px further, past the tile's 288, so a copy follows at
  // 282 - 288 = -6 with the same tilt.
  const secondRow = SUBJECT_CELLS.filter(({ y }) => y === 86);
  expect(secondRow.map(({ x }) => x)).toEqual([66, 138, 210, 282, -6]);
  expect(secondRow.map(({ tiltDegrees }) => tiltDegrees)).toEqual([-2, 5, 12, -11, -11]);
});

test('markup that was entered as an emoji stays plain text in the drawing', () => {
  // Unescaped, the entered tag would stand directly before the drawing's own closing tag.
  expect(decodeURIComponent(emojiGridBackground(['</text>']))).not.toContain('</text></text>');
});
