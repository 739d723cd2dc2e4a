/*
 * Turns a few chosen colours per theme into complete presets, and offers these as an ordered list
 * and as a lookup by id. `buildThemePreset` fills in the two optional glows and derives the
 * gradient and the "r g b" texts, so an entry contains only what cannot be computed. The lookup is
 * made from the list when the module loads, and `isThemeId` asks that lookup, so being in the list
 * is what makes an id known here. The dark variant of "Mono" stays outside both, because it has
 * the same id as the light one.
 */
import { mixHexColors } from '#/data/base/colors.ts';
import type { COLOR_THEME_IDS } from '#/data/model/normalizeSettings.ts';
import { hexToRgbTriplet } from './hsl.ts';

/**
 * Taken from the list of ids in the settings model, so a preset with an id that is missing there
 * does not compile.
 */
export type ThemeId = (typeof COLOR_THEME_IDS)[number];

/** What each theme defines; all else is derived from it. Colours are #rrggbb in lower case. */
interface ThemeBase {
  /**
   * Must be unique within `THEMES_IN_ORDER`, because `THEME_PRESETS` uses it as the key.
   */
  id: ThemeId;
  /** As shown on the theme's tile. */
  name: string;
  /**
   * Also the source of all three gradient colours and, unless `aurora1` is set, of the first glow.
   * Changing it therefore changes up to five colours of the preset, besides their "r g b" texts.
   */
  primary: string;
  /** A tint for soft fills. */
  primarySoft: string;
  /** A dark shade for text and icons in light mode. */
  primaryDeep: string;
  /**
   * Also the second glow, unless `aurora2` is set.
   */
  secondary: string;
  accent: string;
  /** The page's ground in light mode, from top to bottom. */
  bgStart: string;
  /**
   * Like `bgStart` and `ring`, it gets no "r g b" counterpart, so a stylesheet that needs an
   * opacity for it would need a new derived field.
   */
  bgEnd: string;
  /** The three glows behind every page; the first two default to `primary` and `secondary`. */
  aurora1?: string;
  aurora2?: string;
  /**
   * Has no default, so each theme must name it.
   */
  aurora3: string;
  /** Replaces `primaryDeep` in dark mode. */
  ring: string;
  /** 0 to 359, the hue of greys, cards and dark grounds. */
  neutralHue: number;
  /** 0 to 1: how strongly that hue tints the neutral colours. */
  tintLight: number;
  /**
   * Separate from `tintLight`, because the two modes can need very different strengths:
   * "Mitternacht" has 0.14 in light mode and 0.52 in dark mode, and "Mono" has no tint at all in
   * light mode but 0.05 in dark mode.
   */
  tintDark: number;
}

/** Fields ending in "Rgb" contain "r g b", to which the stylesheet adds an opacity. */
export interface ThemePreset extends Required<ThemeBase> {
  /**
   * The gradient starts with `primary` mixed with white, passes through `primary` itself and ends
   * with `primary` mixed with black, both at a weight of 0.1. `ThemeBase` lacks these three
   * fields, so a theme cannot choose them on its own.
   */
  gradientFrom: string;
  gradientVia: string;
  gradientTo: string;
  /**
   * For "Bunt", the primary colour #6366f1 becomes "99 102 241". The hex form remains in the
   * preset beside it, so both must come from the same colour; build a new preset instead of
   * replacing one of the two in a copy.
   */
  primaryRgb: string;
  primarySoftRgb: string;
  primaryDeepRgb: string;
  secondaryRgb: string;
  accentRgb: string;
  /**
   * Made after the defaults are filled in, so it has a value even for a theme that leaves out
   * `aurora1`.
   */
  aurora1Rgb: string;
  aurora2Rgb: string;
  aurora3Rgb: string;
}

/**
 * Completes a theme in two steps: first the missing glows, then everything that is computed from
 * the full set of colours. It changes nothing in `choice` and returns a new object.
 */
export function buildThemePreset(choice: ThemeBase): ThemePreset {
  // The defaults come first, so that glows in `choice` replace them. "Bunt" sets neither and gets
  // #6366f1 and #818cf8, its primary and secondary colours; "Küste" sets only `aurora2`, so it
  // keeps #fca5a5 there and gets its primary colour #f2776b as `aurora1`. A key that is present
  // with the value undefined would replace the default as well, so leave the key out instead.
  const base = { aurora1: choice.primary, aurora2: choice.secondary, ...choice };
  // From here on colours are read from `base`, not from `choice`, in which the glows may be
  // missing.
  return {
    ...base,
    gradientFrom: mixHexColors(base.primary, '#ffffff', 0.1),
    gradientVia: base.primary,
    gradientTo: mixHexColors(base.primary, '#000000', 0.1),
    primaryRgb: hexToRgbTriplet(base.primary),
    primarySoftRgb: hexToRgbTriplet(base.primarySoft),
    primaryDeepRgb: hexToRgbTriplet(base.primaryDeep),
    secondaryRgb: hexToRgbTriplet(base.secondary),
    accentRgb: hexToRgbTriplet(base.accent),
    aurora1Rgb: hexToRgbTriplet(base.aurora1),
    aurora2Rgb: hexToRgbTriplet(base.aurora2),
    aurora3Rgb: hexToRgbTriplet(base.aurora3),
  };
}

/** In the order in which they are shown: the colourful theme, the colour circle, the greys. */
export const THEMES_IN_ORDER: readonly ThemePreset[] = [
  buildThemePreset({
    id: 'rainbow',
    name: 'Bunt',
    primary: '#6366f1',
    primarySoft: '#e0e7ff',
    primaryDeep: '#4338ca',
    secondary: '#818cf8',
    accent: '#4f46e5',
    bgStart: '#fbfbff',
    bgEnd: '#fdfbff',
    aurora3: '#a5b4fc',
    ring: '#c7d2fe',
    neutralHue: 236,
    tintLight: 0.03,
    tintDark: 0.1,
  }),
  buildThemePreset({
    id: 'coast',
    name: 'Küste',
    primary: '#f2776b',
    primarySoft: '#fbe3df',
    primaryDeep: '#c94b3c',
    secondary: '#b89ce2',
    accent: '#7a5cb8',
    bgStart: '#fff4f2',
    bgEnd: '#fbf4fd',
    aurora2: '#fca5a5',
    aurora3: '#c0a8e6',
    ring: '#f9c9c0',
    neutralHue: 5,
    tintLight: 0.12,
    tintDark: 0.28,
  }),
  buildThemePreset({
    id: 'crimson',
    name: 'Karmin',
    primary: '#ef4444',
    primarySoft: '#fee2e2',
    primaryDeep: '#b91c1c',
    secondary: '#f97316',
    accent: '#dc2626',
    bgStart: '#fef2f2',
    bgEnd: '#fff7ed',
    aurora3: '#fb7185',
    ring: '#fecaca',
    neutralHue: 6,
    tintLight: 0.11,
    tintDark: 0.3,
  }),
  buildThemePreset({
    id: 'copper',
    name: 'Kupfer',
    primary: '#b95f31',
    primarySoft: '#f2e5de',
    primaryDeep: '#773e22',
    secondary: '#cd8b51',
    accent: '#8b4523',
    bgStart: '#faf6f4',
    bgEnd: '#f8f3f2',
    aurora3: '#e0a860',
    ring: '#e7d1c6',
    neutralHue: 20,
    tintLight: 0.14,
    tintDark: 0.28,
  }),
  buildThemePreset({
    id: 'sunset',
    name: 'Sunset',
    primary: '#f97316',
    primarySoft: '#ffedd5',
    primaryDeep: '#c2410c',
    secondary: '#fb7185',
    accent: '#ea580c',
    bgStart: '#fff7ed',
    bgEnd: '#fef2f2',
    aurora1: '#fb923c',
    aurora3: '#fbbf24',
    ring: '#fed7aa',
    neutralHue: 24,
    tintLight: 0.12,
    tintDark: 0.3,
  }),
  buildThemePreset({
    id: 'latte',
    name: 'Latte',
    primary: '#bd7f4f',
    primarySoft: '#f2e4d5',
    primaryDeep: '#8a5a34',
    secondary: '#d99a63',
    accent: '#a86b3c',
    bgStart: '#fbf6f0',
    bgEnd: '#f6ede2',
    aurora1: '#d9a066',
    aurora2: '#c88a5a',
    aurora3: '#e8c9a0',
    ring: '#ecd8c2',
    neutralHue: 32,
    tintLight: 0.18,
    tintDark: 0.26,
  }),
  buildThemePreset({
    id: 'sunshine',
    name: 'Sonnenschein',
    primary: '#fbbf24',
    primarySoft: '#fef3c7',
    primaryDeep: '#b45309',
    secondary: '#f59e0b',
    accent: '#d97706',
    bgStart: '#fefce8',
    bgEnd: '#fffbeb',
    aurora3: '#fcd34d',
    ring: '#fde68a',
    neutralHue: 40,
    tintLight: 0.12,
    tintDark: 0.2,
  }),
  buildThemePreset({
    id: 'lime',
    name: 'Limette',
    primary: '#92be2d',
    primarySoft: '#edf5db',
    primaryDeep: '#576f20',
    secondary: '#7bcb4d',
    accent: '#6c8c21',
    bgStart: '#f9fcf3',
    bgEnd: '#f0faf0',
    aurora3: '#bfe85a',
    ring: '#dbeab8',
    neutralHue: 78,
    tintLight: 0.12,
    tintDark: 0.28,
  }),
  buildThemePreset({
    id: 'sage',
    name: 'Salbei',
    primary: '#6a9654',
    primarySoft: '#e8f1e4',
    primaryDeep: '#3f602f',
    secondary: '#97ab7c',
    accent: '#52793e',
    bgStart: '#f7f9f5',
    bgEnd: '#f3f7f3',
    aurora3: '#c9d98f',
    ring: '#d2e2ca',
    neutralHue: 100,
    tintLight: 0.1,
    tintDark: 0.26,
  }),
  buildThemePreset({
    id: 'forest',
    name: 'Wald',
    primary: '#10b981',
    primarySoft: '#d1fae5',
    primaryDeep: '#047857',
    secondary: '#14b8a6',
    accent: '#059669',
    bgStart: '#f0fdf4',
    bgEnd: '#ecfdf5',
    aurora3: '#84cc16',
    ring: '#a7f3d0',
    neutralHue: 162,
    tintLight: 0.1,
    tintDark: 0.3,
  }),
  buildThemePreset({
    id: 'petrol',
    name: 'Petrol',
    primary: '#298a99',
    primarySoft: '#dbedf0',
    primaryDeep: '#16515a',
    secondary: '#43b1ae',
    accent: '#1b5f6a',
    bgStart: '#f5f9fa',
    bgEnd: '#f2f6f8',
    aurora3: '#5fd0c9',
    ring: '#c0dee3',
    neutralHue: 188,
    tintLight: 0.12,
    tintDark: 0.34,
  }),
  buildThemePreset({
    id: 'ocean',
    name: 'Ozean',
    primary: '#0ea5e9',
    primarySoft: '#e0f2fe',
    primaryDeep: '#0369a1',
    secondary: '#06b6d4',
    accent: '#0284c7',
    bgStart: '#f0f9ff',
    bgEnd: '#ecfeff',
    aurora3: '#14b8a6',
    ring: '#bae6fd',
    neutralHue: 202,
    tintLight: 0.1,
    tintDark: 0.34,
  }),
  buildThemePreset({
    id: 'nord',
    name: 'Nord',
    primary: '#5e81ac',
    primarySoft: '#dbe4f0',
    primaryDeep: '#3b4c68',
    secondary: '#81a1c1',
    accent: '#4c6a8f',
    bgStart: '#f4f7fb',
    bgEnd: '#eceff4',
    aurora1: '#81a1c1',
    aurora2: '#88c0d0',
    aurora3: '#5e81ac',
    ring: '#cdd9e8',
    neutralHue: 214,
    tintLight: 0.12,
    tintDark: 0.3,
  }),
  buildThemePreset({
    id: 'midnight',
    name: 'Mitternacht',
    primary: '#4f7cf0',
    primarySoft: '#dbe6ff',
    primaryDeep: '#1e3a8a',
    secondary: '#6366f1',
    accent: '#3b5bdb',
    bgStart: '#f2f5fc',
    bgEnd: '#eaeff9',
    aurora3: '#38bdf8',
    ring: '#c7d6fb',
    neutralHue: 224,
    tintLight: 0.14,
    tintDark: 0.52,
  }),
  buildThemePreset({
    id: 'violet',
    name: 'Violett',
    primary: '#884bdd',
    primarySoft: '#e9dff6',
    primaryDeep: '#4e218c',
    secondary: '#c274dc',
    accent: '#5f22b4',
    bgStart: '#f7f4fb',
    bgEnd: '#f7f1f9',
    aurora3: '#8f9fe6',
    ring: '#d5c4ee',
    neutralHue: 265,
    tintLight: 0.13,
    tintDark: 0.34,
  }),
  buildThemePreset({
    id: 'grape',
    name: 'Traube',
    primary: '#a855f7',
    primarySoft: '#f0e0ff',
    primaryDeep: '#7e22ce',
    secondary: '#ec4899',
    accent: '#9333ea',
    bgStart: '#faf4ff',
    bgEnd: '#fdeffb',
    aurora3: '#38bdf8',
    ring: '#ecd2ff',
    neutralHue: 282,
    tintLight: 0.14,
    tintDark: 0.5,
  }),
  buildThemePreset({
    id: 'fuchsia',
    name: 'Fuchsia',
    primary: '#e637c3',
    primarySoft: '#f8ddf3',
    primaryDeep: '#9e1a83',
    secondary: '#e7558d',
    accent: '#bf189d',
    bgStart: '#fcf3fa',
    bgEnd: '#faf3fb',
    aurora3: '#f0a8e0',
    ring: '#f2c0e8',
    neutralHue: 312,
    tintLight: 0.14,
    tintDark: 0.34,
  }),
  buildThemePreset({
    id: 'rose',
    name: 'Rose',
    primary: '#ec4899',
    primarySoft: '#fce7f3',
    primaryDeep: '#be185d',
    secondary: '#f43f5e',
    accent: '#db2777',
    bgStart: '#fdf2f8',
    bgEnd: '#fff1f2',
    aurora3: '#fb7185',
    ring: '#fbcfe8',
    neutralHue: 330,
    tintLight: 0.12,
    tintDark: 0.3,
  }),
  buildThemePreset({
    id: 'sakura',
    name: 'Kirschblüte',
    primary: '#e07b8c',
    primarySoft: '#f7e3e7',
    primaryDeep: '#b6354a',
    secondary: '#de9cbd',
    accent: '#d45469',
    bgStart: '#fbf4f5',
    bgEnd: '#faf4f7',
    aurora3: '#f3c9d6',
    ring: '#eecdd3',
    neutralHue: 350,
    tintLight: 0.12,
    tintDark: 0.28,
  }),
  buildThemePreset({
    id: 'graphite',
    name: 'Anthrazit',
    primary: '#586074',
    primarySoft: '#e5e7eb',
    primaryDeep: '#2e3442',
    secondary: '#767d93',
    accent: '#383e4d',
    bgStart: '#f9fafa',
    bgEnd: '#f7f7f8',
    aurora3: '#9aa3b8',
    ring: '#d1d4db',
    neutralHue: 222,
    tintLight: 0.04,
    tintDark: 0.1,
  }),
  buildThemePreset({
    id: 'mono',
    name: 'Mono',
    primary: '#27272a',
    primarySoft: '#e4e4e7',
    primaryDeep: '#09090b',
    secondary: '#52525b',
    accent: '#18181b',
    bgStart: '#fafafa',
    bgEnd: '#f4f4f5',
    aurora1: '#71717a',
    aurora2: '#a1a1aa',
    aurora3: '#52525b',
    ring: '#d4d4d8',
    neutralHue: 240,
    tintLight: 0,
    tintDark: 0.05,
  }),
];

/**
 * The same preset objects as in the list, by id. If two entries had the same id, the later one
 * would win. `Object.fromEntries` loses the exact keys, hence the cast, which also means that the
 * compiler does not notice when an id of `ThemeId` has no entry in the list; looking it up would
 * give undefined. 'mono' leads to the light variant, so code for dark mode has to choose
 * `DARK_MONO_PRESET` itself.
 */
export const THEME_PRESETS = Object.fromEntries(
  THEMES_IN_ORDER.map((theme) => [theme.id, theme]),
) as Record<ThemeId, ThemePreset>;

/** Replaces the theme "Mono" in dark mode, in which its black would be invisible. */
export const DARK_MONO_PRESET = buildThemePreset({
  id: 'mono',
  name: 'Mono',
  primary: '#d4d4d8',
  primarySoft: '#3f3f46',
  primaryDeep: '#fafafa',
  secondary: '#a1a1aa',
  accent: '#e4e4e7',
  bgStart: '#09090b',
  bgEnd: '#000000',
  aurora1: '#a1a1aa',
  aurora2: '#71717a',
  aurora3: '#d4d4d8',
  ring: '#52525b',
  neutralHue: 240,
  tintLight: 0,
  tintDark: 0.05,
});

/**
 * Accepts unknown values, because it also checks looks that came from other devices. 'custom' is
 * not in the lookup and yields false, which is why `normalizeProfileLook` allows it separately.
 */
export function isThemeId(id: unknown): id is ThemeId {
  // `Object.hasOwn` ignores inherited properties. With the `in` operator, 'toString' would pass as
  // a theme, and the lookup would then return a function instead of a preset.
  return typeof id === 'string' && Object.hasOwn(THEME_PRESETS, id);
}
