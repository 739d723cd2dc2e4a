/** Red, green and blue from 0 to 255, of #rgb or #rrggbb; the # may be missing. */
export function hexChannels(hex: string): [number, number, number] {
  const digits = hex.replace('#', '');
  const value = Number.parseInt(digits.length === 3 ? digits.replace(/./g, '$&$&') : digits, 16);
  return [(value >> 16) & 255, (value >> 8) & 255, value & 255];
}

export function channelsToHex(channels: number[]): string {
  return `#${channels.map((value) => value.toString(16).padStart(2, '0')).join('')}`;
}

/** "rgba(170,187,204,0.5)" of #abc or #aabbcc; the # may be missing. */
export function hexToRgba(hex: string, alpha = 1): string {
  return `rgba(${hexChannels(hex).join(',')},${alpha})`;
}

/** Appends the alpha to #rrggbb as two more digits. */
export function hexWithAlpha(hex: string, fraction: number): string {
  const alpha = Math.round(fraction * 255);
  return `${hex}${alpha.toString(16).padStart(2, '0')}`;
}
