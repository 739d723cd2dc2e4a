import { expect, test } from 'vitest';
import { croppedSquare, FIRST_CROP, moveCrop, zoomCrop } from './avatarCrop.ts';

const wide = { width: 1000, height: 500 };

test('a picture can be moved until its edge meets that of the crop area', () => {
  expect(moveCrop(FIRST_CROP, -100, -100, wide)).toEqual({ zoom: 1, x: -100, y: 0 });
  expect(moveCrop(FIRST_CROP, -999, 20, wide)).toEqual({ zoom: 1, x: -260, y: 0 });
});

test('zooming keeps the middle in place and stays between 1 and 4', () => {
  const moved = moveCrop(FIRST_CROP, -130, 0, wide);
  const near = zoomCrop(moved, 2, wide);
  expect(near).toEqual({ zoom: 2, x: -390, y: -130 });
  expect(zoomCrop(near, 0.2, wide)).toEqual(moved);
  expect(zoomCrop(near, 9, wide).zoom).toBe(4);
});

test.each([
  ['the left square before any move', FIRST_CROP, { left: 0, top: 0, edge: 500 }],
  [
    'what the crop area shows after a move',
    { zoom: 2, x: -390, y: -130 },
    { left: 375, top: 125, edge: 250 },
  ],
])('the cropped part is %s', (_rule, crop, square) => {
  expect(croppedSquare(crop, wide)).toEqual(square);
});
