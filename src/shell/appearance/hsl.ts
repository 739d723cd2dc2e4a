/*
 * Converts between hex colours, HSL and the "r g b" text that custom properties hold. Both ways
 * back from HSL go through `hslChannels`, which wraps the hue; `hslToRgbTriplet` also clamps
 * saturation and lightness, while `hslToHex` hands them on as they are.
 */
import { clamp } from '#/data/base/clamp.ts';
import { channelsToHex, hexChannels } from '#/data/base/colors.ts';

/** Hue from 0 to below 360, saturation and lightness from 0 to 100. */
interface Hsl {
  hue: number;
  saturation: number;
  lightness: number;
}

/** "#4f7cf0" becomes "79 124 240". */
export function hexToRgbTriplet(hex: string): string {
  return hexChannels(hex).join(' ');
}

export function hexToHsl(hex: string): Hsl {
  const [red, green, blue] = hexChannels(hex).map((value) => value / 255);
  const max = Math.max(red, green, blue);
  const min = Math.min(red, green, blue);
  const lightness = (max + min) / 2;
  // A grey has no hue, and a `range` of 0 would make the divisions for the hue give NaN.
  if (max === min) return { hue: 0, saturation: 0, lightness: lightness * 100 };

  const range = max - min;
  const saturation = lightness > 0.5 ? range / (2 - max - min) : range / (max + min);
  return {
    hue: sixthOfCircle() * 60,
    saturation: saturation * 100,
    lightness: lightness * 100,
  };

  // For #4f7cf0, blue is the largest: (79 - 124) / 161 + 4 is about 3.72, so the hue is about 223.
  // With red the largest and blue above green, the added 6 keeps the hue from being negative.
  function sixthOfCircle(): number {
    if (max === red) return (green - blue) / range + (green < blue ? 6 : 0);
    if (max === green) return (blue - red) / range + 2;
    return (red - green) / range + 4;
  }
}

/** Accepts any hue, also below 0 and above 360. */
export function hslToHex(hue: number, saturation: number, lightness: number): string {
  return channelsToHex(hslChannels(hue, saturation, lightness));
}

export function hslToRgbTriplet(hue: number, saturation: number, lightness: number): string {
  return hslChannels(hue, clamp(saturation, 0, 100), clamp(lightness, 0, 100))
    .map(toByte)
    .join(' ');
}

/** 0 to 1: how light a colour looks. */
export function primaryLuma(hex: string): number {
  const [red, green, blue] = hexChannels(hex);
  return (0.299 * red + 0.587 * green + 0.114 * blue) / 255;
}

function hslChannels(anyHue: number, saturation: number, lightness: number): number[] {
  // The remainder keeps its sign in JavaScript: -26 stays -26, and adding 360 gives 334. The
  // result is below 360, so the index into `sixths` is at most 5.
  const hue = ((anyHue % 360) + 360) % 360;
  const light = lightness / 100;
  const chroma = (1 - Math.abs(2 * light - 1)) * (saturation / 100);
  const x = chroma * (1 - Math.abs(((hue / 60) % 2) - 1));
  const sixths = [
    [chroma, x, 0],
    [x, chroma, 0],
    [0, chroma, x],
    [0, x, chroma],
    [x, 0, chroma],
    [chroma, 0, x],
  ];
  return sixths[Math.floor(hue / 60)].map((value) =>
    Math.round((value + light - chroma / 2) * 255),
  );
}

function toByte(value: number): number {
  return clamp(Math.round(value), 0, 255);
}
