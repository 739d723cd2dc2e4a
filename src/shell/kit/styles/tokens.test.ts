import { globSync, readFileSync } from 'node:fs';
import { expect, test } from 'vitest';
import { DEFAULT_SETTINGS } from '#/data/model/settings.ts';
import { type ColorMode, themeProperties } from '#/shell/appearance/palette.ts';

const TOKENS = readFileSync('src/shell/kit/styles/tokens.css', 'utf8');

test('every named hue that the code uses is a token', () => {
  const sources = globSync('src/**/*.{css,ts,tsx}').map((file) => readFileSync(file, 'utf8'));
  const used = new Set(sources.flatMap((source) => source.match(/(?<=var\()--hue-\w+/g) ?? []));
  expect([...used].filter((hue) => !TOKENS.includes(`${hue}:`))).toEqual([]);
});

test.each<ColorMode>(['light', 'dark'])('tokens.css has the %s default theme', (mode) => {
  const { colorTheme, ...settings } = DEFAULT_SETTINGS;
  const { properties } = themeProperties({
    ...settings,
    themeId: colorTheme,
    intensity: settings.bgIntensity,
    mode,
  });
  const [light, dark] = TOKENS.split('2  theme colours')[1]
    .split(/:root.*\{/)
    .slice(1);
  const fallback = Object.fromEntries(
    Array.from(
      (mode === 'dark' ? light + dark : light).matchAll(/(--[\w-]+): (.+);/g),
      ([, name, value]) => [name, plain(value)],
    ),
  );
  for (const name in properties) properties[name] = plain(properties[name]);
  expect(fallback).toEqual(properties);
});

/** The values in `tokens.css` are formatted with more spaces and zeros than the palette's. */
function plain(value: string): string {
  return value.replaceAll(' ', '').replace(/0?(\.\d)0?/, '$1');
}
