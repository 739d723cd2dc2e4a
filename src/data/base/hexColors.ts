import { channelsToHex, hexChannels } from './colors.ts';

const HEX_COLOR = /^#?([0-9a-f]{6}|[0-9a-f]{3})$/i;

/** A colour as typed or received, in its full form; null when it is none. */
export function parseHexColor(text: string): string | null {
  const color = text.trim();
  return HEX_COLOR.test(color) ? channelsToHex(hexChannels(color)) : null;
}

/** `factor` 0 gives the first colour, 1 the second. */
export function mixHexColors(colorA: string, colorB: string, factor: number): string {
  const share = Math.min(1, Math.max(0, factor));
  const channelsB = hexChannels(colorB);
  const mixed = hexChannels(colorA).map((a, index) =>
    Math.round(a + share * (channelsB[index] - a)),
  );
  return channelsToHex(mixed);
}

/** Anything but a colour, such as a theme variable, stays as it is. */
export function rgbaFromHex(color: string, alpha: number): string {
  const hex = parseHexColor(color);
  return hex ? `rgba(${hexChannels(hex).join(', ')}, ${alpha})` : color;
}

/** Dark ink or white, whichever can be read on the colour. */
export function readableTextColor(background: string): '#0f1220' | '#ffffff' {
  const color = parseHexColor(background);
  if (!color) return '#ffffff';
  const [red, green, blue] = hexChannels(color);
  const brightness = (299 * red + 587 * green + 114 * blue) / 1000;
  return brightness > 165 ? '#0f1220' : '#ffffff';
}
