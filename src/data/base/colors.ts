const HEX_COLOR = /^#?([0-9a-f]{6}|[0-9a-f]{3})$/i;

/** Red, green and blue from 0 to 255, of #rgb or #rrggbb; the # may be missing. */
export function hexChannels(hex: string): [number, number, number] {
  const digits = hex.replace('#', '');
  const value = Number.parseInt(digits.length === 3 ? digits.replace(/./g, '$&$&') : digits, 16);
  return [(value >> 16) & 255, (value >> 8) & 255, value & 255];
}

export function channelsToHex(channels: number[]): string {
  return `#${channels.map((value) => value.toString(16).padStart(2, '0')).join('')}`;
}

/** Converts a typed or received colour to the form #rrggbb; null if the text is no colour. */
export function parseHexColor(text: string): string | null {
  const color = text.trim();
  return HEX_COLOR.test(color) ? channelsToHex(hexChannels(color)) : null;
}

/** A `factor` of 0 gives the first colour, 1 the second, and values between them a mixture. */
export function mixHexColors(colorA: string, colorB: string, factor: number): string {
  const share = Math.min(1, Math.max(0, factor));
  const channelsB = hexChannels(colorB);
  const mixed = hexChannels(colorA).map((a, index) =>
    Math.round(a + share * (channelsB[index] - a)),
  );
  return channelsToHex(mixed);
}

/** The text colour for a background: dark or white, whichever can be read on it. */
export function readableTextColor(background: string): '#0f1220' | '#ffffff' {
  const color = parseHexColor(background);
  if (!color) return '#ffffff';
  const [red, green, blue] = hexChannels(color);
  const brightness = (299 * red + 587 * green + 114 * blue) / 1000;
  return brightness > 165 ? '#0f1220' : '#ffffff';
}
