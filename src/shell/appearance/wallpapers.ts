import type { Subject } from '#/data/model/records.ts';

/** Books, a pencil and a star. */
const DEFAULT_WALLPAPER_EMOJIS = '\u{1F4DA}\u{270F}\u{FE0F}\u{2B50}';

const MAX_EMOJIS = 3;

/** The radius of each ring and the size of its emojis in px, from the inside out. */
const RINGS = [
  [0, 72],
  [92, 36],
  [170, 32],
  [250, 30],
  [335, 28],
  [425, 26],
  [520, 26],
  [620, 24],
];

const RINGS_SIZE = 1300;

/** The fields of a subject that the wallpaper of subject icons needs. */
export type WallpaperSubject = Pick<Subject, 'color' | 'icon'> & { name?: string };

/** One emoji of a drawing: its place, its size and which one it is. */
interface Glyph {
  x: number;
  y: number;
  size: number;
  /** Which emoji to draw; numbers after the last emoji start again with the first. */
  index: number;
}

interface SubjectCell {
  /** Middle of the icon's upper edge. */
  x: number;
  y: number;
  tiltDegrees: number;
  index: number;
}

/** The first three emojis. A flag is a single one, except in browsers without `Segmenter`. */
export function splitEmojis(text: string): string[] {
  return splitGraphemes(text)
    .filter((sign) => sign.trim() !== '')
    .slice(0, MAX_EMOJIS);
}

export function wallpaperEmojis(text: string): string[] {
  const emojis = splitEmojis(text);
  return emojis.length > 0 ? emojis : splitEmojis(DEFAULT_WALLPAPER_EMOJIS);
}

/** Rings of emojis around 0, 0. */
export const EMOJI_RINGS: readonly Glyph[] = RINGS.flatMap(([radius, size], ring) => {
  const count = radius === 0 ? 1 : Math.floor((2 * Math.PI * radius) / (3 * size));
  return Array.from({ length: count }, (_, place) => {
    const angle = (2 * Math.PI * place) / count + 0.35 * ring;
    return { x: radius * Math.cos(angle), y: radius * Math.sin(angle), size, index: place + ring };
  });
});

const EMOJI_GRID_WIDTH = 180;
const EMOJI_GRID_HEIGHT = 120;

/** Two shifted rows of emojis on a tile that continues at its edges. */
export const EMOJI_GRID: readonly Glyph[] = [0, 1].flatMap((row) =>
  [0, 1, 2].flatMap((column) => {
    const x = 60 * column + (row === 0 ? 30 : 60);
    const glyph = { x, y: 60 * row + 30, size: 26, index: column + row };
    return acrossEdge(glyph, 16, EMOJI_GRID_WIDTH);
  }),
);

export const SUBJECT_TILE_SIZE = 288;

/** Four rows of four tilted icons on a tile that continues at its edges. */
export const SUBJECT_CELLS: readonly SubjectCell[] = Array.from({ length: 16 }, (_, index) => {
  const column = index % 4;
  const row = Math.floor(index / 4);
  return {
    x: 72 * column + 30 + (row % 2 === 1 ? 36 : 0),
    y: 72 * row + 14,
    tiltDegrees: ((7 * column + 13 * row) % 30) - 15,
    index,
  };
}).flatMap((cell) => acrossEdge(cell, 20, SUBJECT_TILE_SIZE));

/** The rings as a background whose centre is at half the width and 42 % of the height. */
export function emojiRingsBackground(emojis: string[]): string {
  const half = RINGS_SIZE / 2;
  const image = emojiImage(EMOJI_RINGS, emojis, [-half, -half, RINGS_SIZE, RINGS_SIZE]);
  // `42%` alone would put the image's 42 % line at that height; the offset puts its centre there.
  return `${image} 50% calc(42% - ${RINGS_SIZE * 0.08}px) no-repeat`;
}

export function emojiGridBackground(emojis: string[]): string {
  return emojiImage(EMOJI_GRID, emojis, [0, 0, EMOJI_GRID_WIDTH, EMOJI_GRID_HEIGHT]);
}

/** An image, so that the browser draws the 188 emojis of the rings once for page and previews. */
function emojiImage(glyphs: readonly Glyph[], emojis: string[], box: number[]): string {
  const texts = glyphs.map(({ x, y, size, index }) => {
    const emoji = characterReferences(emojis[index % emojis.length]);
    return `<text x="${x.toFixed(1)}" y="${y.toFixed(1)}" font-size="${size}">${emoji}</text>`;
  });
  // Grey is for signs without colours of their own, which must show on dark pages too.
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="${box[2]}" height="${box[3]}" viewBox="${box.join(' ')}" font-family="system-ui" fill="gray" text-anchor="middle" dominant-baseline="central">${texts.join('')}</svg>`;
  return `url("data:image/svg+xml,${encodeURIComponent(svg)}")`;
}

/** Escapes every character, so that what a friend typed as an emoji stays text. */
function characterReferences(text: string): string {
  return Array.from(text, (character) => `&#${character.codePointAt(0)};`).join('');
}

/** An item that crosses the right edge is drawn again at the left edge, so that the tiles join. */
function acrossEdge<T extends { x: number }>(item: T, reach: number, width: number): T[] {
  return item.x + reach > width ? [item, { ...item, x: item.x - width }] : [item];
}

function splitGraphemes(text: string): string[] {
  if (!('Segmenter' in Intl)) return Array.from(text);
  return Array.from(new Intl.Segmenter('de').segment(text), ({ segment }) => segment);
}
