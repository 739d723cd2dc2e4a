import { expect, test } from 'vitest';
import { openApp } from '#/testing/browser.ts';

const openAppearance = () =>
  openApp({ path: '/einstellungen?section=appearance', data: 'empty', dark: true });

test('cards too transparent for the wallpaper cause a warning with a solution', async () => {
  const page = await openAppearance();
  await page.getByRole('button', { name: 'Weltall' }).click();
  const slider = page.getByRole('slider', { name: 'Transparenz' });
  await slider.getByText('Fest').waitFor();

  await slider.press('End');
  const warning = page.getByRole('status').filter({ hasText: 'Der Kontrast ist zu schwach' });
  await warning.getByRole('button', { name: 'Transparenz auf 45 %' }).click();
  await warning.waitFor({ state: 'detached' });
  expect(await slider.getAttribute('aria-valuenow')).toBe('45');
});

test('a photo is made smaller, and stays when the next file is no picture', async () => {
  const page = await openAppearance();
  await page.getByRole('button', { name: 'Foto', exact: true }).click();
  const large = await page.evaluate(() => {
    const canvas = Object.assign(document.createElement('canvas'), { width: 2000, height: 1500 });
    return canvas.toDataURL('image/png').split(',')[1];
  });
  const pick = (buffer: Buffer) =>
    page
      .locator('input[type=file]')
      .setInputFiles({ name: 'a.png', mimeType: 'image/png', buffer });

  await pick(Buffer.from(large, 'base64'));
  const photo = page.locator('.wallpaper-layer > img');
  await photo.waitFor();
  await pick(Buffer.from('Text'));
  await page.getByText('Das Foto ließ sich nicht speichern.').waitFor();
  const size = await photo.evaluate(async (image: HTMLImageElement) => {
    await image.decode();
    return [image.naturalWidth, image.naturalHeight];
  });
  expect(size).toEqual([1600, 1200]);

  await page.getByRole('button', { name: 'Entfernen' }).click();
  await photo.waitFor({ state: 'detached' });
});

test('the wallpaper of subject icons loads and shows the icons', async () => {
  const page = await openAppearance();
  await page.getByRole('button', { name: 'Fächer', exact: true }).last().click();
  await page.locator('.wallpaper-layer pattern svg').first().waitFor({ state: 'attached' });
});
