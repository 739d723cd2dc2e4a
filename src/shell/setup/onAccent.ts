import { contrastRatio, parseColorRgb, type Rgb } from '../appearance/cardContrast.ts';

const ON_ACCENT_DARK_INK: Rgb = [26, 19, 48];

const WHITE: Rgb = [255, 255, 255];

/** The colour for text on the given colour: dark or white, whichever is easier to read. */
export function onAccentColor(color: string): string {
  const ground = parseColorRgb(color);
  const isLight =
    ground && contrastRatio(ground, ON_ACCENT_DARK_INK) > contrastRatio(ground, WHITE);
  return isLight ? '#1a1330' : '#ffffff';
}

/** The colour that fills primary buttons now, as rgb(…); empty if the browser has no canvas. */
export function readAccentFill(): string {
  const sample = document.createElement('i');
  sample.style.color = 'var(--accent-fill)';
  document.body.append(sample);
  const fill = getComputedStyle(sample).color;
  sample.remove();

  // The style may have the colour in any notation. A drawn pixel has it as red, green and blue.
  const context = document.createElement('canvas').getContext('2d');
  if (!context) return '';
  context.fillStyle = fill;
  context.fillRect(0, 0, 1, 1);
  const [red, green, blue] = context.getImageData(0, 0, 1, 1).data;
  return `rgb(${red} ${green} ${blue})`;
}
