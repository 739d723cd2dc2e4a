import { expect, test } from 'vitest';
import { openApp, serviceWorkerActivated } from '#/testing/browser.ts';

test('a pupil who returns sees the splash, dark in dark mode, until the planner has loaded', async () => {
  const page = await openApp({ data: 'empty', dark: true });
  await page.locator('main').waitFor();
  await page.addInitScript(() => {
    // Runs when the page has been parsed, and before the app's code.
    const note = () => {
      const isShown = document.getElementById('splash')?.checkVisibility();
      Object.assign(globalThis, {
        first: { isShown, mode: document.documentElement.dataset.mode },
      });
    };
    document.addEventListener('readystatechange', note, { once: true });
  });
  await page.reload();
  expect(await page.evaluate('first')).toEqual({ isShown: true, mode: 'dark' });
  await page.getByRole('status', { name: 'Pultino wird geladen' }).waitFor({ state: 'detached' });
});

test('the app starts without a network, also at a deep link', async () => {
  const page = await openApp({ data: 'full', serviceWorkers: 'allow' });
  await serviceWorkerActivated(page);
  await page.context().setOffline(true);
  await page.goto('/noten/subject-0');
  await page.getByRole('heading', { name: 'Mathematik' }).first().waitFor();
});

test('the page for an unknown address has a link to the home page', async () => {
  const page = await openApp({ path: '/gibt/es/nicht' });
  await page.getByRole('heading', { name: 'Diese Seite gibt es nicht' }).waitFor();
  await page.getByRole('link', { name: 'Zur Startseite' }).click();
  await page.waitForURL('/');
});
