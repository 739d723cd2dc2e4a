import { hexChannels } from '#/data/base/colors.ts';
import type { HomeWallpaper } from './backgrounds.ts';

/** Red, green and blue from 0 to 255, fractions allowed. */
export type Rgb = [number, number, number];

/** The least contrast at which text is easy to read. */
export const MIN_CONTRAST_RATIO = 4.5;

const BLACK: Rgb = [0, 0, 0];
const DARK_GREY: Rgb = [60, 60, 60];
const WHITE: Rgb = [255, 255, 255];

/** In percent. */
export function defaultCardTransparency(
  hasPatternOrWallpaper: boolean,
  isDark: boolean,
  hasGlass: boolean,
): number {
  if (hasPatternOrWallpaper || !hasGlass) return 0;
  return isDark ? 30 : 35;
}

/** Reads #rrggbb, "r g b", rgb(r g b) or rgb(r, g, b). */
export function parseColorRgb(text: string): Rgb | null {
  const color = text.trim();
  if (/^#[0-9a-f]{6}$/i.test(color)) return hexChannels(color);

  const numbers = color
    .replace(/^rgba?\(/, '')
    .replace(/\)$/, '')
    .split(/[\s,/]+/)
    .filter((piece) => piece !== '')
    .slice(0, 3)
    .map(Number);
  return numbers.length === 3 && numbers.every(Number.isFinite) ? (numbers as Rgb) : null;
}

function relativeLuminance([red, green, blue]: Rgb): number {
  return 0.2126 * linear(red) + 0.7152 * linear(green) + 0.0722 * linear(blue);
}

/** From 1 for the same colour to 21 for black on white. */
export function contrastRatio(a: Rgb, b: Rgb): number {
  const first = relativeLuminance(a);
  const second = relativeLuminance(b);
  return (Math.max(first, second) + 0.05) / (Math.min(first, second) + 0.05);
}

/** `weight` is the share of the first colour. */
export function mixRgb(a: Rgb, b: Rgb, weight: number): Rgb {
  return a.map((value, index) => value * weight + b[index] * (1 - weight)) as Rgb;
}

/** The weakest contrast of the text on a card; `transparency` is from 0 to 1. */
export function worstCardContrast(
  text: Rgb,
  surface: Rgb,
  backdrops: Rgb[],
  transparency: number,
): number {
  return Math.min(
    ...backdrops.map((backdrop) => contrastRatio(text, mixRgb(backdrop, surface, transparency))),
  );
}

/** The highest transparency, in steps of 0.05, up to which the text stays readable. */
export function maxReadableTransparency(
  text: Rgb,
  surface: Rgb,
  backdrops: Rgb[],
  limit = 0.8,
): number {
  let readable = 0;
  for (let percent = 0; percent <= Math.round(limit * 100); percent += 5) {
    const contrast = worstCardContrast(text, surface, backdrops, percent / 100);
    if (contrast < MIN_CONTRAST_RATIO) break;
    readable = percent / 100;
  }
  return readable;
}

/** The colours that can be behind a card on the page as it is now. */
export function cardBackdropColors(wallpaper: HomeWallpaper, subjectColors: string[]): Rgb[] {
  const grounds = ['--theme-bg-start', '--theme-bg-end']
    .map(readRootColor)
    .filter((color) => color !== null);
  const overlays = readOverlays(wallpaper, subjectColors);
  return [
    ...grounds,
    ...overlays.flatMap(({ color, strength }) =>
      grounds.map((ground) => mixRgb(color, ground, strength)),
    ),
  ];
}

/** The colour in a custom property of the page. */
export function readRootColor(property: string): Rgb | null {
  return parseColorRgb(rootStyle().getPropertyValue(property));
}

interface Overlay {
  color: Rgb;
  strength: number;
}

function readOverlays(wallpaper: HomeWallpaper, subjectColors: string[]): Overlay[] {
  const art = document.querySelector('.wallpaper-layer > .wallpaper-art');
  const veil = document.querySelector('.wallpaper-layer > .wallpaper-veil');
  if (!art && !veil) return readPatternOverlay();

  const overlays: Overlay[] = [];
  if (art) {
    const strength = readOpacity(art) ?? 0;
    const colors =
      wallpaper === 'subjects'
        ? subjectColors.map(parseColorRgb).filter((color) => color !== null)
        : [DARK_GREY, WHITE];
    overlays.push(...colors.map((color) => ({ color, strength })));
  }
  if (veil) {
    const strength = 1 - (readOpacity(veil) ?? 1);
    overlays.push({ color: BLACK, strength }, { color: WHITE, strength });
  }
  return overlays;
}

function readPatternOverlay(): Overlay[] {
  const { pattern = 'none', mode } = document.documentElement.dataset;
  const color = readRootColor('--theme-primary-rgb');
  if (pattern === 'none' || !color) return [];

  const opacity = Number.parseFloat(rootStyle().getPropertyValue('--pattern-opacity')) || 0;
  // Every pattern counts as the strongest, "formulas", which is drawn with 2.4 times the opacity.
  // Dark pages draw all patterns 1.8 times as strongly.
  return [{ color, strength: Math.min(1, opacity * 2.4 * (mode === 'dark' ? 1.8 : 1)) }];
}

function readOpacity(element: Element): number | null {
  const opacity = Number.parseFloat(getComputedStyle(element).opacity);
  return Number.isFinite(opacity) ? opacity : null;
}

function rootStyle(): CSSStyleDeclaration {
  return getComputedStyle(document.documentElement);
}

function linear(channel: number): number {
  const share = channel / 255;
  return share <= 0.03928 ? share / 12.92 : ((share + 0.055) / 1.055) ** 2.4;
}
