import type { Locator, Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { openApp } from '#/testing/browser.ts';
import { storedTable } from '#/testing/storedTable.ts';
import { press } from '#/testing/wayIn.ts';

type Choice = [name: string, choose: (page: Page) => Promise<void>, part: string, style: string];

const tap = (name: string) => (page: Page) => press(page, name);
const toggle = (name: string) => (page: Page) => page.getByRole('switch', { name }).click();
const slide = (name: string) => (page: Page) => page.getByRole('slider', { name }).press('End');

/** Each choice with the part of the page and the style that it must change. */
const CHOICES: Choice[] = [
  ['theme', tap('Wald'), '.settings-place', 'background'],
  ['mode', tap('Dunkel'), 'h1', 'color'],
  ['colour style', tap('Neon'), '.settings-place', 'background'],
  ['cards', tap('Farbig'), '.card', 'background'],
  ['transparency', slide('Transparenz'), '.card', 'background'],
  ['pattern', tap('Karo'), '.pattern-layer', 'background'],
  ['strength', tap('Stark'), '.aurora-layer', 'opacity'],
  ['bars', toggle('Farbige Leisten'), '.glass-bar', 'background'],
  ['font size', slide('Schriftgröße'), 'h1', 'font-size'],
  ['motion', toggle('Bewegung'), '.settings-place', 'transition'],
];

function openAppearance(): Promise<Page> {
  return openApp({
    path: '/einstellungen?section=appearance',
    viewport: 'desktop',
    data: 'empty',
    reducedMotion: 'no-preference',
  });
}

/** Returns the style after finishing all transitions. */
function styleOf(page: Page, part: string, style: string): Promise<string> {
  return page
    .locator(part)
    .first()
    .evaluate((element, name) => {
      for (const animation of element.getAnimations()) animation.finish();
      return getComputedStyle(element).getPropertyValue(name);
    }, style);
}

function tile(page: Page, name: string, pressed?: boolean): Locator {
  return page.getByRole('button', { name, exact: true, pressed });
}

/** Changes a setting, and waits for it: changes take effect in order. */
async function finishEarlierChanges(page: Page): Promise<void> {
  await press(page, 'Neon');
  await tile(page, 'Neon', true).waitFor();
}

test('every choice shows on the page at once', async () => {
  const page = await openAppearance();
  await page.getByText('Dein Look').waitFor();
  for (const [name, choose, part, style] of CHOICES) {
    const before = await styleOf(page, part, style);
    await choose(page);
    await expect.poll(() => styleOf(page, part, style), { message: name }).not.toBe(before);
  }
});

test('a good grade shows confetti unless it is switched off', async () => {
  const page = await openApp({
    path: '/noten/subject-0',
    data: 'full',
    reducedMotion: 'no-preference',
  });
  const confetti = page.locator('.confetti');
  const enterBestGrade = async () => {
    await press(page, 'Note');
    await press(page, '1');
    await press(page, 'Speichern');
    await page.getByRole('dialog').waitFor({ state: 'detached' });
  };
  await Promise.all([confetti.waitFor({ state: 'attached' }), enterBestGrade()]);

  await page.goto('/einstellungen?section=appearance');
  await toggle('Konfetti')(page);
  await page.getByRole('switch', { name: 'Konfetti', checked: false }).waitFor();
  await page.goto('/noten/subject-0');
  await enterBestGrade();
  expect(await confetti.count()).toBe(0);
});

test('a look stays selected until a part of it changes; typing a fourth emoji changes nothing', async () => {
  const page = await openAppearance();
  await press(page, 'Strand');
  await tile(page, 'Küste', true).waitFor();
  const emojis = page.getByLabel('Emojis für den Hintergrund');
  await emojis.press('End');
  await emojis.pressSequentially('🐳');
  expect(await emojis.inputValue()).toBe('🌊🐚☀️');

  await tile(page, 'Strand', true).waitFor();
  await press(page, 'Karo');
  await tile(page, 'Strand', false).waitFor();
  await emojis.waitFor({ state: 'detached' });
});

test('the hue changes while the slider is dragged, and is stored on release', async () => {
  const page = await openAppearance();
  await press(page, 'Eigene Farbe');
  const slider = page.getByLabel('Farbton wählen');
  await slider.hover();
  const before = await styleOf(page, 'html', '--theme-primary');

  await page.mouse.down();
  await expect.poll(() => styleOf(page, 'html', '--theme-primary')).not.toBe(before);
  expect(await storedTable(page, 'settings')).toMatchObject([{ customHue: 245 }]);
  await page.mouse.up();
  const customHue = Number(await slider.inputValue());
  await expect.poll(() => storedTable(page, 'settings')).toMatchObject([{ customHue }]);
});

test('dragging the strip of themes selects no tile, but a tap that slips a little does', async () => {
  const page = await openAppearance();
  const firstTheme = tile(page, 'Mitternacht', true);
  const dragBy = async (distance: number) => {
    await tile(page, 'Nord').hover();
    const { x = 0, y = 0 } = (await tile(page, 'Nord').boundingBox()) ?? {};
    await page.mouse.move(x + 40, y + 20);
    await page.mouse.down();
    await page.mouse.move(x + 40 + distance, y + 20);
    await page.mouse.up();
  };

  await dragBy(30);
  await finishEarlierChanges(page);
  expect(await firstTheme.count()).toBe(1);

  await dragBy(5);
  await tile(page, 'Nord', true).waitFor();
});
