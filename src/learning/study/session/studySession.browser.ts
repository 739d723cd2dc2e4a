import { test } from 'vitest';
import { openApp } from '#/testing/browser.ts';
import { press } from '#/testing/wayIn.ts';

test('a known card moves up one box, and is still in that box after a restart', async () => {
  const page = await openApp({ path: '/karteikarten', data: 'full', viewport: 'desktop' });
  await page.getByRole('button', { name: /^Stufe 1/ }).click();
  await press(page, 'Diese Stufe lernen');
  await press(page, /Aufdecken starten/);
  await page.keyboard.press('Space');
  await page.keyboard.press('ArrowRight');
  await page.getByText('Geschafft!').waitFor();
  await page.keyboard.press('Escape');
  const secondBoxWithBothCards = page.getByRole('button', { name: /^Stufe 2.*: 2 / });
  await secondBoxWithBothCards.waitFor();

  await page.reload();
  await secondBoxWithBothCards.waitFor();
});
