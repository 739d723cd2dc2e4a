import { afterEach, expect, test, vi } from 'vitest';
import { type AppSettings, DEFAULT_SETTINGS } from '#/data/model/settings.ts';
import { applyAppearance, watchSystemColorScheme } from './appearance.ts';
import { setLookOverride } from './lookOverride.ts';
import type { ProfileLook } from './profileLook.ts';

const root = document.documentElement;

function settingsWith(fields: Partial<AppSettings>): AppSettings {
  return { id: 'app', ...DEFAULT_SETTINGS, theme: 'light', ...fields };
}

/** Lets the device change between light and dark. */
function stubDevice(isDark: boolean) {
  const listeners = new Set<() => void>();
  const query = {
    matches: isDark,
    addEventListener: (_event: string, listener: () => void) => listeners.add(listener),
    removeEventListener: (_event: string, listener: () => void) => listeners.delete(listener),
  };
  vi.stubGlobal('matchMedia', () => query);
  return function change(nowDark: boolean) {
    query.matches = nowDark;
    for (const listener of listeners) listener();
  };
}

afterEach(() => {
  setLookOverride(null);
  vi.unstubAllGlobals();
});

test.each<[rule: string, fields: Partial<AppSettings>, attributes: Record<string, string>]>([
  [
    'the defaults',
    {},
    { mode: 'light', glass: 'on', solid: 'off', cardAlpha: 'auto', bars: 'plain', anim: 'rich' },
  ],
  ['a pattern needs solid cards', { bgPattern: 'grid' }, { pattern: 'grid', solid: 'on' }],
  ['a wallpaper needs solid cards', { homeWallpaper: 'photo' }, { pattern: 'none', solid: 'on' }],
  [
    'other switches',
    { glassEffects: false, coloredBars: true, bgIntensity: 'strong', cardStyle: 'colored' },
    { glass: 'off', bars: 'colored', bgIntensity: 'strong', cardStyle: 'colored' },
  ],
  [
    'a custom theme; `activeTheme` is the id of its palette',
    { colorTheme: 'custom' },
    { theme: 'custom', activeTheme: 'rainbow' },
  ],
])('applyAppearance: %s', (_rule, fields, attributes) => {
  applyAppearance(settingsWith(fields));
  expect({ ...root.dataset }).toMatchObject(attributes);
});

test('a card transparency of 0 is applied, and removing it restores the default', () => {
  applyAppearance(settingsWith({ cardTransparency: 35 }));
  expect(root.style.getPropertyValue('--card-alpha')).toBe('0.65');
  applyAppearance(settingsWith({ cardTransparency: 0 }));
  expect(root.style.getPropertyValue('--card-alpha')).toBe('1');
  expect(root.dataset.cardAlpha).toBe('custom');
  applyAppearance(settingsWith({}));
  expect(root.style.getPropertyValue('--card-alpha')).toBe('');
  expect(root.dataset.cardAlpha).toBe('auto');
});

test('the theme colours use the new mode and card style, not the previous ones', () => {
  applyAppearance(settingsWith({ theme: 'dark', cardStyle: 'white' }));
  expect(root.style.getPropertyValue('--theme-primary-deep')).toBe('#c7d6fb');
  expect(root.style.getPropertyValue('--surface-rgb')).toBe('19 19 19');
});

test('applying the same settings again does not change the page', () => {
  applyAppearance(settingsWith({ colorTheme: 'forest' }));
  const observer = new MutationObserver(() => {});
  observer.observe(root, { attributes: true });
  applyAppearance(settingsWith({ colorTheme: 'forest' }));
  expect(observer.takeRecords()).toEqual([]);
  observer.disconnect();
});

test('a visited profile sets theme and background, but not light or dark mode', () => {
  const look: ProfileLook = {
    colorTheme: 'custom',
    bgPattern: 'dots',
    homeWallpaper: 'none',
    homeEmojis: '',
    subjects: [],
  };
  setLookOverride(look);
  applyAppearance(settingsWith({ theme: 'dark', customHue: 10, homeWallpaper: 'subjects' }));
  expect({ ...root.dataset }).toMatchObject({ mode: 'dark', theme: 'custom', pattern: 'dots' });
  expect(root.style.getPropertyValue('--theme-primary')).toBe('#574bdd');
});

test('the page follows the device only while the settings say auto', () => {
  const changeDevice = stubDevice(true);
  let settings = settingsWith({ theme: 'auto' });
  watchSystemColorScheme(() => settings);

  applyAppearance(settings);
  expect(root.dataset.mode).toBe('dark');
  changeDevice(false);
  expect(root.dataset.mode).toBe('light');

  settings = settingsWith({ theme: 'light' });
  changeDevice(true);
  expect(root.dataset.mode).toBe('light');
});
