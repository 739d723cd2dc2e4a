/*
 * Turns a choice of theme, mode, intensity, colour style and card style into the custom properties
 * of the page. The order matters: the theme is resolved first, then restyled, and only the
 * restyled palette gives the greys, the cards and the page's ground. The greys come from one hue
 * and one tint, and the ground of a dark page is taken from the same scale.
 * `backgroundForIntensity` runs the last part alone for previews. Nothing here touches the page or
 * keeps state, so equal choices give equal properties.
 */
import { mixHexColors } from '#/data/base/colors.ts';
import type { AppSettings } from '#/data/model/settings.ts';
import { hexToHsl, hexToRgbTriplet, hslToHex, hslToRgbTriplet, primaryLuma } from './hsl.ts';
import {
  buildThemePreset,
  DARK_MONO_PRESET,
  isThemeId,
  THEME_PRESETS,
  type ThemePreset,
} from './themes.ts';

export type ColorMode = 'light' | 'dark';
export type BgIntensity = AppSettings['bgIntensity'];
export type ColorStyle = AppSettings['colorStyle'];
export type CardStyle = AppSettings['cardStyle'];

/** Greys with a touch of the theme's hue, as "r g b". */
interface NeutralScale extends CardSurfaces {
  /** For the steps of `INK_STEPS`: from light to dark in light mode, the other way in dark mode. */
  ink: string[];
  /** The page's tinted ground in dark mode; empty in light mode. */
  bgStart: string;
  bgEnd: string;
}

/**
 * The part of the scale that a card style can replace while the text greys and the page's ground
 * stay as they are. The values are "r g b" triplets without `rgb()` around them.
 */
interface CardSurfaces {
  surface: string;
  surfaceStrong: string;
  surfaceBorder: string;
}

/**
 * Joined by index with the rows of `INK_LIGHTNESS`, so a step added here needs a lightness at the
 * same place in both modes; otherwise its property would be undefined.
 */
const INK_STEPS = [50, 100, 200, 300, 400, 500, 600, 700, 800, 900];

const DEFAULT_CUSTOM_HUE = 245;

/**
 * In percent. The rows run in opposite directions, so a high step stands out from the page in both
 * modes: step 900 is nearly black in light mode and pure white in dark mode.
 */
const INK_LIGHTNESS: Record<ColorMode, number[]> = {
  light: [97.6, 94.9, 89.6, 78.4, 60, 41.4, 30, 21.6, 14.9, 9.2],
  dark: [6, 9.4, 16, 27, 50, 66, 79, 88.6, 95, 100],
};

const SURFACE_LIGHTNESS: Record<ColorMode, Record<keyof CardSurfaces, number>> = {
  light: { surface: 99.5, surfaceStrong: 100, surfaceBorder: 90 },
  dark: { surface: 7.5, surfaceStrong: 9.8, surfaceBorder: 17.5 },
};

/**
 * In percent, for dark mode only. The ground is darker than the card surface of 7.5, so cards
 * stand out from it.
 */
const DARK_GROUND_LIGHTNESS = { bgStart: 4.5, bgEnd: 2.6 };

/**
 * Multiplied by the theme's own tint. With 0, every grey has a saturation of 0, whatever the hue.
 */
const TINT_FACTORS: Record<BgIntensity, number> = { white: 0, light: 0.5, medium: 1, strong: 1.6 };

/**
 * Keeps a strong intensity from turning greys into colours: a tint of 0.52 times 1.6 would be
 * 0.832 and is cut to 0.6.
 */
const MAX_NEUTRAL_TINT = 0.6;

/** Everything the theme colours of the page depend on. */
export interface PaletteChoice {
  themeId: string;
  /**
   * Only read when `themeId` is "custom".
   */
  customHue?: number;
  mode: ColorMode;
  intensity: BgIntensity;
  colorStyle: ColorStyle;
  cardStyle: CardStyle;
}

/** The custom properties of the page for a choice, with the colours they were made from. */
export function themeProperties(choice: PaletteChoice): {
  palette: ThemePreset;
  properties: Record<string, string>;
} {
  const { mode, intensity } = choice;
  // `isDark` matters only for `mono`; for other themes the mode takes effect in the steps after
  // this one.
  const theme = resolveThemePalette(choice.themeId, choice.customHue, mode === 'dark');
  const palette = applyColorStyle(theme, choice.colorStyle, mode);
  // Built from the restyled palette, because pastel and neon also change how strongly the greys
  // are tinted.
  const neutral = tintedNeutralScale(palette, mode, intensity);
  const cards = cardSurfaces(palette, choice.cardStyle, mode, neutral);
  const ground = pageGround(palette, mode, intensity, neutral);
  const deep = mode === 'dark' ? darkModeDeep(palette) : palette.primaryDeep;
  // The text on a light primary colour is dark.
  const isLight = primaryLuma(palette.primary) > 0.6;

  // The luma decides all the colours that lie on the primary one together. #4f7cf0 has about 0.49
  // and gets white text; #d4d4d8, the primary colour of `mono` on dark pages, has about 0.83 and
  // gets dark text.
  return {
    palette,
    properties: {
      '--theme-primary': palette.primary,
      '--theme-primary-rgb': palette.primaryRgb,
      '--theme-primary-soft': palette.primarySoft,
      '--theme-primary-soft-rgb': palette.primarySoftRgb,
      '--theme-primary-deep': deep,
      '--theme-primary-deep-rgb': hexToRgbTriplet(deep),
      '--theme-secondary': palette.secondary,
      '--theme-secondary-rgb': palette.secondaryRgb,
      '--theme-accent': palette.accent,
      '--theme-accent-rgb': palette.accentRgb,
      '--theme-aurora-1': palette.aurora1Rgb,
      '--theme-aurora-2': palette.aurora2Rgb,
      '--theme-aurora-3': palette.aurora3Rgb,
      '--theme-gradient-from': palette.gradientFrom,
      '--theme-gradient-via': palette.gradientVia,
      '--theme-gradient-to': palette.gradientTo,
      '--theme-ring': palette.ring,
      '--surface-rgb': cards.surface,
      '--surface-strong-rgb': cards.surfaceStrong,
      '--surface-border-rgb': cards.surfaceBorder,
      ...Object.fromEntries(INK_STEPS.map((step, index) => [`--ink-${step}`, neutral.ink[index]])),
      '--theme-bg-start': ground.bgStart,
      '--theme-bg-end': ground.bgEnd,
      '--accent-ink': isLight ? '#1a1330' : '#ffffff',
      '--accent-shade': isLight ? '#ffffff' : '#000000',
      '--accent-ink-2': isLight ? 'rgba(26,19,48,.62)' : 'rgba(255,255,255,.78)',
      '--accent-ink-3': isLight ? 'rgba(26,19,48,.22)' : 'rgba(255,255,255,.30)',
      '--hero-veil': isLight ? 'rgba(0,0,0,.10)' : 'rgba(255,255,255,.18)',
      '--accent-tint': `rgb(${palette.primaryRgb} / 0.14)`,
    },
  };
}

/** The colours of a theme before `applyColorStyle`; an unknown id gives the default theme. */
export function resolveThemePalette(
  themeId: string,
  customHue: number | undefined,
  isDark: boolean,
): ThemePreset {
  // `??` keeps a hue of 0, which is a valid red; only a missing hue becomes the default.
  if (themeId === 'custom') return buildCustomTheme(customHue ?? DEFAULT_CUSTOM_HUE);
  // Must come before the general lookup, which would find the preset for light pages under the
  // same id.
  if (themeId === 'mono' && isDark) return DARK_MONO_PRESET;
  return isThemeId(themeId) ? THEME_PRESETS[themeId] : THEME_PRESETS.midnight;
}

/** A theme from a hue alone; saturation and lightness are set so that it stays readable. */
export function buildCustomTheme(hue: number): ThemePreset {
  // Yellow looks lighter than blue of the same lightness, so it is made darker.
  const shift = -4 * cosine(hue - 65);
  // Saturation in percent: 84 at hue 50, falling to 68 at 140 and staying there until 320. The
  // factors passed to `saturation` reach 1.05 at most, so no colour gets above 88.
  const base = 68 + 16 * Math.max(0, cosine(hue - 50));
  const saturation = (share: number) => Math.round(base * share);

  // For hue 245, `shift` is 4 and the primary colour has saturation 68 and lightness 58, which is
  // #574bdd. At hue 65, `shift` is -4 and the lightness only 50. Hues such as `hue - 26` may leave
  // the circle, because `hslToHex` wraps them.
  return buildThemePreset({
    id: 'rainbow',
    name: 'Bunt',
    primary: hslToHex(hue, saturation(1), 54 + shift),
    primarySoft: hslToHex(hue, saturation(1.05), 93),
    primaryDeep: hslToHex(hue, saturation(0.96), 39 + 0.6 * shift),
    secondary: hslToHex(hue + 20, saturation(0.96), 60 + shift),
    accent: hslToHex(hue, saturation(1), 47 + 0.8 * shift),
    bgStart: hslToHex(hue, saturation(0.8), 98),
    bgEnd: hslToHex(hue + 22, saturation(0.74), 97),
    aurora1: hslToHex(hue, saturation(1), 58 + shift),
    aurora2: hslToHex(hue + 26, saturation(0.92), 60 + shift),
    aurora3: hslToHex(hue - 26, saturation(0.92), 62 + shift),
    ring: hslToHex(hue, saturation(1.02), 84),
    neutralHue: hue,
    tintLight: 0.1,
    tintDark: 0.3,
  });
}

/** The theme in a colour style: soft for `pastel`, glowing for `neon`. */
export function applyColorStyle(
  preset: ThemePreset,
  style: ColorStyle,
  mode: ColorMode,
): ThemePreset {
  // Returns the same object, not a copy, so it must not be changed by the caller.
  if (style === 'normal') return preset;

  const restyle = (hex: string) => {
    const { hue, saturation, lightness } = hexToHsl(hex);
    if (style === 'pastel') return hslToHex(hue, saturation * 0.55, lightness);
    // The limit also works downwards: a colour with a lightness of 84 becomes darker, 72. Without
    // it, light colours would fade towards white instead of glowing.
    const glowing = mode === 'dark' ? Math.min(72, lightness + 6) : lightness;
    // A saturation of 50 becomes 75; from about 69.3 on, the result is cut to 100.
    return hslToHex(hue, Math.min(100, saturation * 1.3 + 10), glowing);
  };
  // Built anew instead of only copied, so that values made from these colours, such as
  // `gradientVia`, fit the restyled ones. The grounds and `neutralHue` are passed on as they were.
  return buildThemePreset({
    ...preset,
    primary: restyle(preset.primary),
    primarySoft: restyle(preset.primarySoft),
    primaryDeep: restyle(preset.primaryDeep),
    secondary: restyle(preset.secondary),
    accent: restyle(preset.accent),
    ring: restyle(preset.ring),
    aurora1: restyle(preset.aurora1),
    aurora2: restyle(preset.aurora2),
    aurora3: restyle(preset.aurora3),
    tintLight: preset.tintLight * (style === 'pastel' ? 1.3 : 1),
    tintDark: preset.tintDark * (style === 'neon' ? 1.3 : 1),
  });
}

/** `tint` is how strongly the hue tints the greys, from 0 to 1. */
function buildNeutralScale(hue: number, tint: number, mode: ColorMode): NeutralScale {
  // The saturation depends on the lightness, so the greys of one scale share a hue but not a
  // saturation.
  const grey = (lightness: number) =>
    hslToRgbTriplet(hue, neutralSaturation(lightness, tint), lightness);
  const surfaces = SURFACE_LIGHTNESS[mode];

  return {
    ink: INK_LIGHTNESS[mode].map(grey),
    surface: grey(surfaces.surface),
    surfaceStrong: grey(surfaces.surfaceStrong),
    surfaceBorder: grey(surfaces.surfaceBorder),
    bgStart: mode === 'dark' ? grey(DARK_GROUND_LIGHTNESS.bgStart) : '',
    bgEnd: mode === 'dark' ? grey(DARK_GROUND_LIGHTNESS.bgEnd) : '',
  };
}

/** `neutral` is the scale tinted by the background's intensity. */
function cardSurfaces(
  preset: ThemePreset,
  style: CardStyle,
  mode: ColorMode,
  neutral: CardSurfaces,
): CardSurfaces {
  // There is no default case: a new card style needs its own case here, or the function would
  // return nothing for it.
  switch (style) {
    case 'white':
      // This is a whole scale without tint, but `themeProperties` reads only the three surfaces
      // from it. Text therefore keeps its tint on neutral cards.
      return buildNeutralScale(preset.neutralHue, 0, mode);
    case 'tinted':
      return neutral;
    case 'colored': {
      // Coloured cards follow the primary colour, not `neutralHue`, and ignore the intensity of
      // the background.
      const { hue, saturation } = hexToHsl(preset.primary);
      // A saturation of 80 gives 60; the limit of 70 is reached from about 93. Dark cards use 0.6
      // of this, so at most 42.
      const strength = Math.min(70, saturation * 0.75);
      if (mode === 'dark') {
        return {
          surface: hslToRgbTriplet(hue, strength * 0.6, 13),
          surfaceStrong: hslToRgbTriplet(hue, strength * 0.6, 16),
          surfaceBorder: hslToRgbTriplet(hue, strength * 0.6, 24),
        };
      }
      return {
        surface: hslToRgbTriplet(hue, strength, 94),
        surfaceStrong: hslToRgbTriplet(hue, strength, 96.5),
        surfaceBorder: hslToRgbTriplet(hue, strength * 0.8, 85),
      };
    }
  }
}

/** Ground and card colour of a preview, as CSS colours. */
export function backgroundForIntensity(
  preset: ThemePreset,
  mode: ColorMode,
  intensity: BgIntensity = 'medium',
): { bgStart: string; bgEnd: string; surface: string } {
  // Uses the preset as it is given. A preview in a colour style needs a preset that has already
  // been through `applyColorStyle`.
  const neutral = tintedNeutralScale(preset, mode, intensity);
  return {
    ...pageGround(preset, mode, intensity, neutral),
    surface: `rgb(${neutral.surface})`,
  };
}

function tintedNeutralScale(
  preset: ThemePreset,
  mode: ColorMode,
  intensity: BgIntensity,
): NeutralScale {
  const tint = mode === 'dark' ? preset.tintDark : preset.tintLight;
  // An intensity that is not in the table counts as medium, which matches the default case of
  // `pageGround`.
  const factor = TINT_FACTORS[intensity] ?? TINT_FACTORS.medium;
  return buildNeutralScale(preset.neutralHue, Math.min(MAX_NEUTRAL_TINT, factor * tint), mode);
}

function pageGround(
  preset: ThemePreset,
  mode: ColorMode,
  intensity: BgIntensity,
  neutral: NeutralScale,
): { bgStart: string; bgEnd: string } {
  const { bgStart, bgEnd, primarySoft } = preset;
  if (mode === 'dark') {
    // The untinted scale would still give two different greys here; this ground is one flat colour
    // instead.
    if (intensity === 'white') return { bgStart: '#09090b', bgEnd: '#09090b' };
    // `neutral` must have been built for dark mode, since a light scale has no ground colours. The
    // triplets need `rgb()` to be valid CSS colours.
    return { bgStart: `rgb(${neutral.bgStart})`, bgEnd: `rgb(${neutral.bgEnd})` };
  }
  switch (intensity) {
    case 'white':
      return { bgStart: '#ffffff', bgEnd: '#ffffff' };
    case 'light':
      return {
        bgStart: mixHexColors(bgStart, '#ffffff', 0.5),
        bgEnd: mixHexColors(bgEnd, '#ffffff', 0.5),
      };
    case 'strong':
      return {
        bgStart: mixHexColors(bgStart, primarySoft, 0.45),
        bgEnd: mixHexColors(bgEnd, primarySoft, 0.35),
      };
    // Medium intensity shows the theme's own ground unmixed.
    default:
      return { bgStart, bgEnd };
  }
}

/** Replaces `primaryDeep` in dark mode, where text in that dark shade could not be read. */
function darkModeDeep(palette: ThemePreset): string {
  // The ring colour comes first: the midnight theme's #1e3a8a is replaced by its ring #c7d6fb. The
  // palette is already restyled, so a pastel or neon style also shows in this text colour.
  return palette.ring || palette.secondary || palette.primarySoft;
}

/** The saturation of a grey: light greys are hardly tinted, dark ones the most. */
function neutralSaturation(lightness: number, tint: number): number {
  // With a tint of 0.6, a lightness of 90 gives a saturation of about 7.6 and a lightness of 50
  // about 32. White gets 0, and no grey gets more than `tint` times 100.
  return ((100 - lightness) / 100) ** 0.9 * tint * 100;
}

/**
 * Repeats every 360 degrees, so callers can pass differences of hues, also negative ones, without
 * wrapping them.
 */
function cosine(degrees: number): number {
  return Math.cos((degrees * Math.PI) / 180);
}
