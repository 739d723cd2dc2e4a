import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { openApp } from '#/testing/browser.ts';
import { answerSetup, press } from '#/testing/wayIn.ts';

function deckLink(cardCount: number, path = '/karten'): string {
  const cards = Array.from({ length: cardCount }, (_, index) => ({
    front: `word ${index}`,
    back: `Wort ${index}`,
  }));
  const deck = { version: 1, kind: 'merkheft-deck', name: 'Unit 5', cards };
  return `${path}?import=${Buffer.from(JSON.stringify(deck)).toString('base64url')}`;
}

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name }).last();
const colorMode = (page: Page) => page.locator('html').getAttribute('data-mode');

test('a visitor swipes through a deck and imports it without an account; a ")." behind its link is ignored', async () => {
  const page = await openApp({ path: `${deckLink(2)}).`, reducedMotion: 'no-preference' });
  await button(page, /Aufdecken starten/).tap();
  await page.locator('.flip-card').tap();
  await page.getByText('Links wischen').waitFor();

  const finger = await page.context().newCDPSession(page);
  await finger.send('Input.dispatchTouchEvent', {
    type: 'touchStart',
    touchPoints: [{ x: 300, y: 400 }],
  });
  for (const x of [260, 200, 140]) {
    await finger.send('Input.dispatchTouchEvent', {
      type: 'touchMove',
      touchPoints: [{ x, y: 405 }],
    });
  }
  await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
  await page.getByText('2/3', { exact: true }).waitFor();

  await page.goBack();
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  // A click: so soon after a flick, the browser may treat a tap as the end of scrolling.
  await button(page, 'In pultino speichern').click();
  await press(page, 'Ohne Konto starten');
  await press(page, 'Ohne Konto weiter');
  await answerSetup(page);
  await press(page, 'Los geht’s');
  await page.getByRole('heading', { name: 'Unit 5' }).waitFor();
});

test('a typed answer needs only the keyboard, and a long list renders only the visible cards', async () => {
  const page = await openApp({ path: deckLink(150), viewport: 'desktop' });
  await button(page, 'Alle 150 Karten anzeigen').click();
  await button(page, 'Weniger anzeigen').scrollIntoViewIfNeeded();
  await page.getByText('Wort 149').waitFor();
  expect(await page.getByText(/^Wort \d+$/).count()).toBeLessThan(40);

  await button(page, /^Schreiben/).click();
  await button(page, /Schreiben starten/).click();
  const prompt = await page.locator('.card-face-text').innerText();
  await page.keyboard.type(prompt.replace('word', 'Wort'));
  await page.keyboard.press('Enter');
  await page.locator(':focus', { hasText: /^Weiter/ }).waitFor();
  await page.keyboard.press('Enter');
  await page.locator('input:focus').waitFor();
  expect(await page.getByRole('dialog').innerText()).toMatch(/2\/150.*1 gewusst/s);
});

test('after saving a shared deck, the app has the colour mode from the settings again', async () => {
  const page = await openApp({ path: deckLink(3, '/karten/unit-5'), data: 'empty' });
  await button(page, 'Zu dunklem Modus wechseln').click();
  expect(await colorMode(page)).toBe('dark');

  await button(page, 'In pultino speichern').click();
  await page.waitForURL('/karteikarten/*');
  await expect.poll(() => colorMode(page)).toBe('light');
});

test('the page of a link that was cut off says that it is unreadable', async () => {
  const page = await openApp({ path: deckLink(3).slice(0, -40) });
  await page.getByRole('heading', { name: 'Link nicht lesbar' }).waitFor();
  expect(await button(page, 'In pultino speichern').isDisabled()).toBe(true);
});
