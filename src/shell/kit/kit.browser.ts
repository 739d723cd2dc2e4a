import axe from 'axe-core';
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { openApp } from '#/testing/browser.ts';
import { press } from '#/testing/wayIn.ts';

test('on a narrow phone, a form shows its whole title, the keyboard reaches all its chips, and a tap beside it keeps typed text', async () => {
  const page = await openApp({ path: '/noten/subject-0', data: 'full' });
  await page.setViewportSize({ width: 360, height: 740 });
  await press(page, 'Note');
  const dialog = page.getByRole('dialog');
  const title = dialog.getByRole('heading', { name: 'Note eintragen' });
  expect(await title.evaluate((text) => text.scrollWidth - text.clientWidth)).toBe(0);

  const kinds = dialog.getByRole('group', { name: 'Art' }).getByRole('toolbar');
  expect(await kinds.getAttribute('data-more-behind')).toBe('');
  await kinds.getByRole('button').first().focus();
  await page.keyboard.press('End');
  await page.keyboard.press('Enter');
  await kinds.getByRole('button', { name: 'Sonstige', pressed: true }).waitFor();
  await expect.poll(() => kinds.getAttribute('data-more-behind')).toBeNull();
  expect(await kinds.locator('[tabindex="0"]').count()).toBe(1);

  await page.getByLabel('Titel (optional)').fill('Bruchterme');
  await page.touchscreen.tap(180, 10);
  await press(page, 'Speichern');
  await page.getByRole('button', { name: /Bruchterme/ }).waitFor();
});

test('the structure of a page, a form and a detail sheet is clear to a screen reader', async () => {
  const page = await openApp({ path: '/noten/subject-0', data: 'full' });
  await page.getByRole('heading', { level: 1 }).waitFor();
  expect(await violations(page)).toEqual([]);

  await page.getByRole('button', { name: /Lineare Funktionen/ }).click();
  await page.getByRole('dialog').waitFor();
  expect(await violations(page)).toEqual([]);

  await press(page, 'Test bearbeiten');
  await page.getByRole('dialog', { name: 'Prüfung bearbeiten' }).waitFor();
  expect(await violations(page)).toEqual([]);
});

/** Ignores the disabled zoom, which is intended, and contrasts, which have their own tests. */
async function violations(page: Page): Promise<string[]> {
  await page.evaluate(axe.source);
  return page.evaluate(async () => {
    const rules = { 'meta-viewport': { enabled: false }, 'color-contrast': { enabled: false } };
    const found = await (window as unknown as { axe: typeof axe }).axe.run({ rules });
    return found.violations
      .filter(({ id }) => id !== 'meta-viewport-large')
      .map(({ id, nodes }) => `${id}: ${nodes[0].html}`);
  });
}
