/*
 * Pins down the custom properties that a palette choice leads to, and the theme colours behind
 * them. A table of partial choices, completed by `propertiesOf`, covers modes, intensities, card
 * styles and fallbacks; the tests after it look at text on primary colours, hues that wrap around,
 * neon colours and the theme with its own dark variant. The expected colours are exact, so
 * changing a lightness or tint in the palette code can change them.
 */
import { expect, test } from 'vitest';
import { hexToHsl } from './hsl.ts';
import {
  applyColorStyle,
  buildCustomTheme,
  type PaletteChoice,
  resolveThemePalette,
  themeProperties,
} from './palette.ts';
import { THEME_PRESETS, THEMES_IN_ORDER } from './themes.ts';

/**
 * A case names only what differs from the midnight theme in light mode, with medium intensity,
 * normal colours and tinted cards.
 */
function propertiesOf(choice: Partial<PaletteChoice>) {
  const defaults: PaletteChoice = {
    themeId: 'midnight',
    mode: 'light',
    intensity: 'medium',
    colorStyle: 'normal',
    cardStyle: 'tinted',
  };
  return themeProperties({ ...defaults, ...choice }).properties;
}

test.each<[rule: string, choice: Partial<PaletteChoice>, expected: Record<string, string>]>([
  [
    'the default theme in light mode',
    {},
    {
      '--surface-rgb': '254 254 254',
      '--surface-strong-rgb': '255 255 255',
      '--ink-800': '33 36 43',
      '--theme-bg-start': '#f2f5fc',
      '--theme-primary-deep': '#1e3a8a',
      '--theme-gradient-from': '#6189f2',
      '--theme-gradient-to': '#4770d8',
      '--accent-ink': '#ffffff',
    },
  ],
  [
    'in dark mode, the deep primary colour, which colours text, becomes a light one',
    { mode: 'dark' },
    {
      '--surface-rgb': '10 15 28',
      '--ink-800': '242 242 243',
      '--theme-bg-start': 'rgb(6 9 17)',
      '--theme-bg-end': 'rgb(3 5 10)',
      '--theme-primary-deep': '#c7d6fb',
      '--theme-primary-deep-rgb': '199 214 251',
    },
  ],
  [
    'even with a strong tint, no grey has a saturation above 60 %',
    { mode: 'dark', intensity: 'strong' },
    { '--ink-100': '11 18 37', '--theme-bg-start': 'rgb(5 8 18)' },
  ],
  [
    'without a tint, the page is white and its greys are neutral',
    { intensity: 'white' },
    { '--theme-bg-start': '#ffffff', '--theme-bg-end': '#ffffff', '--ink-800': '38 38 38' },
  ],
  [
    'without a tint, a dark page is near-black and its greys are neutral',
    { mode: 'dark', intensity: 'white' },
    { '--theme-bg-start': '#09090b', '--theme-bg-end': '#09090b', '--ink-800': '242 242 242' },
  ],
  [
    'neutral cards keep the tinted text',
    { cardStyle: 'white' },
    {
      '--surface-rgb': '254 254 254',
      '--surface-border-rgb': '230 230 230',
      '--ink-800': '33 36 43',
    },
  ],
  [
    'the black theme has a light primary colour on a dark page',
    { themeId: 'mono', mode: 'dark' },
    { '--theme-primary': '#d4d4d8', '--accent-ink': '#1a1330' },
  ],
  ['an unknown theme becomes the default', { themeId: 'purple' }, { '--theme-primary': '#4f7cf0' }],
  [
    'a custom theme without a hue has the hue 245',
    { themeId: 'custom' },
    { '--theme-primary': '#574bdd' },
  ],
])('themeProperties: %s', (_rule, choice, expected) => {
  // Only the listed properties are compared, so a case shows just those that its rule is about.
  expect(propertiesOf(choice)).toMatchObject(expected);
});

test('only light primary colours have dark text', () => {
  // #1a1330 is the ink that `themeProperties` picks when the luma of the primary colour is above
  // 0.6. The themes are tried in light mode, so `mono` does not appear with the light primary
  // colour it has on dark pages.
  const withDarkText = THEMES_IN_ORDER.filter(
    ({ id }) => propertiesOf({ themeId: id })['--accent-ink'] === '#1a1330',
  );
  expect(withDarkText.map(({ id }) => id)).toEqual(['coast', 'sunshine', 'lime', 'sakura']);
});

test('a hue alone gives a whole theme', () => {
  expect(buildCustomTheme(245)).toMatchObject({
    primary: '#574bdd',
    primarySoft: '#e3e0fa',
    primaryDeep: '#3025ae',
    secondary: '#9968df',
    accent: '#382ad6',
    bgStart: '#f8f7fd',
    bgEnd: '#f7f4fb',
    aurora1: '#675ce0',
    aurora2: '#a569dd',
    aurora3: '#7298df',
    ring: '#bfbaf2',
    gradientFrom: '#685de0',
    gradientTo: '#4e44c7',
  });
});

test('colours derived from a hue near 0 continue at the end of the colour circle', () => {
  // The third aurora colour lies 26 degrees before the hue: 0 leads to -26, which wraps to 334,
  // and 359 leads to 333. The two results must therefore be almost the same colour.
  expect(buildCustomTheme(0).aurora3).toBe('#e35190');
  expect(buildCustomTheme(359).aurora3).toBe('#e35193');
});

test('in dark mode, neon colours are lighter, but never above a lightness of 72 %, and tint the greys more', () => {
  const neon = applyColorStyle(THEME_PRESETS.midnight, 'neon', 'dark');
  // Hex channels are whole numbers, so the lightness read back is only close to 72; the test
  // allows a difference of less than 0.5.
  expect(hexToHsl(neon.ring).lightness).toBeCloseTo(72, 0);
  // The primary colour #4f7cf0 has a lightness of about 62.5. The 6 points are added in full, to
  // about 68.5, because that is below the limit.
  expect(hexToHsl(neon.primary).lightness).toBeCloseTo(
    hexToHsl(THEME_PRESETS.midnight.primary).lightness + 6,
    0,
  );
  // `applyColorStyle` does not restyle `gradientVia` itself, so this shows that the value follows
  // the restyled primary colour.
  expect(neon.gradientVia).toBe(neon.primary);
  // Neon multiplies the theme's `tintDark` by 1.3, here from 0.52.
  expect(neon.tintDark).toBeCloseTo(0.676);
});

test('only the black theme has separate colours for dark pages', () => {
  // Compares by identity: `resolveThemePalette` returns the preset object itself, so even an equal
  // copy would count as changed.
  const changed = THEMES_IN_ORDER.filter(
    ({ id }) => resolveThemePalette(id, undefined, true) !== THEME_PRESETS[id],
  );
  expect(changed.map(({ id }) => id)).toEqual(['mono']);
});
