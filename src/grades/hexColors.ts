/** Colours are "#" and six hexadecimal digits. */

const HEX_COLOR = /^#?([0-9a-f]{6}|[0-9a-f]{3})$/i;

/** A colour as typed or received, in its full form; null when it is none. */
export function parseHexColor(text: string): string | null {
  const digits = HEX_COLOR.exec(text.trim())?.[1].toLowerCase();
  if (!digits) return null;
  return `#${digits.length === 3 ? digits.replace(/./g, '$&$&') : digits}`;
}

/** `factor` 0 gives the first colour, 1 the second. */
export function mixHexColors(colorA: string, colorB: string, factor: number): string {
  const share = Math.min(1, Math.max(0, factor));
  const channelsB = channelsOf(colorB);
  const mixed = channelsOf(colorA).map((a, index) =>
    Math.round(a + share * (channelsB[index] - a)),
  );
  return `#${mixed.map((channel) => channel.toString(16).padStart(2, '0')).join('')}`;
}

/** Anything but a colour, such as a theme variable, stays as it is. */
export function rgbaFromHex(color: string, alpha: number): string {
  const hex = parseHexColor(color);
  return hex ? `rgba(${channelsOf(hex).join(', ')}, ${alpha})` : color;
}

/** Dark ink or white, whichever can be read on the colour. */
export function readableTextColor(background: string): '#0f1220' | '#ffffff' {
  const color = parseHexColor(background);
  if (!color) return '#ffffff';
  const [red, green, blue] = channelsOf(color);
  const brightness = (299 * red + 587 * green + 114 * blue) / 1000;
  return brightness > 165 ? '#0f1220' : '#ffffff';
}

function channelsOf(color: string): number[] {
  const value = Number.parseInt(color.replace('#', ''), 16);
  return [(value >> 16) & 255, (value >> 8) & 255, value & 255];
}
