/*
 * Checks how colour text is parsed and how far a card may let its backdrops through before its
 * text falls below a contrast of 4.5 : 1. The expected transparencies are multiples of 0.05
 * because the search moves in such steps.
 */
import { expect, test } from 'vitest';
import {
  contrastRatio,
  maxReadableTransparency,
  parseColorRgb,
  type Rgb,
  worstCardContrast,
} from './cardContrast.ts';

const BLACK: Rgb = [0, 0, 0];
const WHITE: Rgb = [255, 255, 255];

test.each([
  [' #4F7cf0 ', [79, 124, 240]],
  ['79 124 240', [79, 124, 240]],
  ['rgb(6 9 17)', [6, 9, 17]],
  ['rgba(6, 9, 17, .5)', [6, 9, 17]],
  ['', null],
  ['12 24', null],
  ['var(--x)', null],
])('parseColorRgb: %j', (text, color) => {
  expect(parseColorRgb(text)).toEqual(color);
});

test('the contrast of black and white is 21 : 1, in either order', () => {
  expect(contrastRatio(BLACK, WHITE)).toBeCloseTo(21);
  expect(contrastRatio(WHITE, BLACK)).toBeCloseTo(21);
});

test('a white card may be only as see-through as the darkest backdrop allows; a card with unreadable text stays solid', () => {
  // Over black, the text has 5.3 : 1 at a transparency of 0.5. At 0.55 it has 4.4 : 1, too little.
  expect(worstCardContrast(BLACK, WHITE, [WHITE, BLACK], 0.5)).toBeCloseTo(5.28, 1);
  // With white as the only backdrop, black text never loses contrast, so the default limit of 0.8
  // ends the search. White text on a white card has 1 : 1 already at transparency 0, so the result
  // stays 0.
  expect(maxReadableTransparency(BLACK, WHITE, [WHITE, BLACK])).toBe(0.5);
  expect(maxReadableTransparency(BLACK, WHITE, [WHITE])).toBe(0.8);
  expect(maxReadableTransparency(WHITE, WHITE, [BLACK])).toBe(0);
});
