/** "rgba(170,187,204,0.5)" of #abc or #aabbcc; the # may be missing. */
export function hexToRgba(hex: string, alpha = 1): string {
  const digits = hex.replace('#', '');
  const long = digits.length === 3 ? digits.replace(/./g, '$&$&') : digits;
  const value = Number.parseInt(long, 16);
  return `rgba(${value >> 16},${(value >> 8) & 255},${value & 255},${alpha})`;
}

/** Appends the alpha to #rrggbb as two more digits. */
export function hexWithAlpha(hex: string, fraction: number): string {
  const alpha = Math.round(fraction * 255);
  return `${hex}${alpha.toString(16).padStart(2, '0')}`;
}
