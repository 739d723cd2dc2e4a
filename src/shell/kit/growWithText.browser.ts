import { expect, test } from 'vitest';
import { openStyledPage } from '#/testing/browser.ts';
import { growWithText } from './growWithText.ts';

test('in a browser without `field-sizing`, a field still grows and shrinks with its text', async () => {
  const page = await openStyledPage();
  await page.evaluate(() => {
    CSS.supports = () => false;
    document.body.innerHTML = '<textarea class="input" rows="1" style="width: 200px"></textarea>';
  });
  const field = page.locator('textarea');
  await field.evaluate(growWithText);
  const hidden = () => field.evaluate((box) => box.scrollHeight - box.clientHeight);
  const height = () => field.evaluate((box: HTMLElement) => box.offsetHeight);
  const emptyPx = await height();

  await field.fill('Lineare Funktionen, Steigung und Achsenabschnitt bestimmen. '.repeat(4));
  expect(await hidden()).toBe(0);
  const filledPx = await height();
  await field.evaluate((box) => box.style.setProperty('width', '100px'));
  await expect.poll(height).toBeGreaterThan(filledPx);
  expect(await hidden()).toBe(0);

  await field.fill('');
  expect(await height()).toBe(emptyPx);
});
