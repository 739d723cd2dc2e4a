import { isIos, nativePlugin } from '#/data/device/platform.ts';
import type { AppSettings } from '#/data/model/settings.ts';
import { getLookOverride } from './lookOverride.ts';
import {
  type BgIntensity,
  type CardStyle,
  type ColorMode,
  type ColorStyle,
  type PaletteChoice,
  themeProperties,
} from './palette.ts';

interface AppearancePlugin {
  setAppearance(options: {
    mode: AppSettings['theme'];
  }): Promise<{ success?: boolean } | undefined>;
}

const THEME_FADE_MS = 320;

export const DARK_SCHEME_QUERY = '(prefers-color-scheme: dark)';

let shownPrimary: string | null = null;
let fadeTimer: ReturnType<typeof setTimeout> | undefined;
let huePreview: number | undefined;
let lastColors: { key: string; colors: ReturnType<typeof themeProperties> } | null = null;
let stopWatchingScheme: (() => void) | null = null;

/** Writes the appearance settings to the attributes and properties that the stylesheet reads. */
export function applyAppearance(settings: AppSettings): void {
  if (typeof document === 'undefined') return;

  const root = document.documentElement;
  const look = getLookOverride() ?? settings;
  const { colorTheme, customHue, bgPattern = 'none', homeWallpaper = 'none' } = look;
  const { cardTransparency, bgIntensity = 'medium' } = settings;
  const mode = resolveThemeMode(settings.theme);

  writeAttributes(root, {
    mode,
    glass: settings.glassEffects ? 'on' : 'off',
    anim: settings.animationLevel,
    bgIntensity,
    pattern: bgPattern,
    colorStyle: settings.colorStyle ?? 'normal',
    cardStyle: settings.cardStyle ?? 'tinted',
    bars: settings.coloredBars ? 'colored' : 'plain',
    cardAlpha: cardTransparency === undefined ? 'auto' : 'custom',
    solid: bgPattern !== 'none' || homeWallpaper !== 'none' ? 'on' : 'off',
  });
  writeProperties(root, {
    'color-scheme': mode,
    '--card-alpha': cardTransparency === undefined ? '' : cardAlpha(cardTransparency),
    '--font-scale': String(settings.fontScale),
  });
  applyThemeColors(colorTheme, customHue, bgIntensity);
  void syncNativeAppearance(settings.theme);
}

/** Writes the theme's colours; mode and styles are read from the attributes on the page. */
export function applyThemeColors(
  themeId: string,
  customHue?: number,
  intensity?: BgIntensity,
): void {
  if (typeof document === 'undefined') return;
  cancelHuePreview();

  const root = document.documentElement;
  const choice: PaletteChoice = {
    themeId,
    customHue,
    mode: currentColorMode(),
    intensity: intensity ?? (root.dataset.bgIntensity as BgIntensity | undefined) ?? 'medium',
    colorStyle: (root.dataset.colorStyle as ColorStyle | undefined) ?? 'normal',
    cardStyle: (root.dataset.cardStyle as CardStyle | undefined) ?? 'tinted',
  };
  const { palette, properties } = colorsFor(choice);

  startThemeFade(root, palette.primary);
  writeProperties(root, properties);
  writeAttributes(root, {
    bgIntensity: choice.intensity,
    theme: themeId,
    activeTheme: palette.id,
  });
}

/** Recolours the app while the pupil drags the hue, once per frame at most. */
export function previewCustomHue(hue: number): void {
  cancelHuePreview();
  huePreview = requestAnimationFrame(() => applyThemeColors('custom', hue));
}

/** Shows a card transparency, in percent, while the pupil drags its slider. */
export function previewCardAlpha(percent: number): void {
  const root = document.documentElement;
  writeAttributes(root, { cardAlpha: 'custom' });
  writeProperties(root, { '--card-alpha': cardAlpha(percent) });
}

export function resolveThemeMode(theme: AppSettings['theme']): ColorMode {
  return theme === 'auto' ? systemColorMode() : theme;
}

/** The mode that the page shows now. */
export function currentColorMode(): ColorMode {
  const { mode } = document.documentElement.dataset;
  return mode === 'dark' || mode === 'light' ? mode : systemColorMode();
}

/** Follows the device while the theme setting is "auto". A new call replaces the last one. */
export function watchSystemColorScheme(getSettings: () => AppSettings | null): void {
  if (typeof matchMedia !== 'function') return;
  stopWatchingScheme?.();

  const query = matchMedia(DARK_SCHEME_QUERY);
  const onChange = () => {
    const settings = getSettings();
    if (settings?.theme === 'auto') applyAppearance(settings);
  };
  query.addEventListener('change', onChange);
  stopWatchingScheme = () => query.removeEventListener('change', onChange);
}

/** Passes the theme setting to the native shell on iOS; returns whether the shell applied it. */
async function syncNativeAppearance(mode: AppSettings['theme']): Promise<boolean> {
  if (!isIos()) return false;
  try {
    const plugin = nativePlugin<AppearancePlugin>('AppAppearancePlugin');
    if (!plugin) throw new Error('AppAppearancePlugin is missing');
    const answer = await plugin.setAppearance({ mode });
    return answer?.success ?? true;
  } catch (cause) {
    console.debug('[appearance] Native appearance sync skipped:', cause);
    return false;
  }
}

function systemColorMode(): ColorMode {
  return globalThis.matchMedia?.(DARK_SCHEME_QUERY).matches ? 'dark' : 'light';
}

/** Runs whenever a setting changes. Few settings affect the colours, so the last result is kept. */
function colorsFor(choice: PaletteChoice): ReturnType<typeof themeProperties> {
  const key = JSON.stringify(choice);
  if (lastColors?.key !== key) lastColors = { key, colors: themeProperties(choice) };
  return lastColors.colors;
}

/** Lets the stylesheet blend from one theme into the next; the first theme appears at once. */
function startThemeFade(root: HTMLElement, primary: string): void {
  const isChange = shownPrimary !== null && shownPrimary !== primary;
  shownPrimary = primary;
  if (!isChange) return;

  root.classList.add('theme-fading');
  clearTimeout(fadeTimer);
  fadeTimer = setTimeout(() => root.classList.remove('theme-fading'), THEME_FADE_MS);
}

function cancelHuePreview(): void {
  if (huePreview !== undefined) cancelAnimationFrame(huePreview);
  huePreview = undefined;
}

function cardAlpha(percent: number): string {
  return String((100 - percent) / 100);
}

/** An unchanged attribute is left alone: each write makes the browser style the page again. */
function writeAttributes(root: HTMLElement, values: Record<string, string>): void {
  for (const [name, value] of Object.entries(values)) {
    if (root.dataset[name] !== value) root.dataset[name] = value;
  }
}

/** Empty text removes a property. */
function writeProperties(root: HTMLElement, values: Record<string, string>): void {
  for (const [name, value] of Object.entries(values)) {
    if (root.style.getPropertyValue(name) !== value) root.style.setProperty(name, value);
  }
}
