import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { openApp } from '#/testing/browser.ts';

test('a pupil who returns sees the splash until the planner is there', async () => {
  const page = await openApp({ data: 'empty', dark: true });
  await page.locator('main').waitFor();
  await page.reload({ waitUntil: 'commit' });
  const splash = page.getByRole('status', { name: 'Pultino wird geladen' });
  await splash.waitFor();
  expect(await page.locator('html').getAttribute('data-mode')).toBe('dark');
  await splash.waitFor({ state: 'detached' });
});

test('the app starts without a network, also at a deep link', async () => {
  const page = await openApp({ data: 'full' });
  await controlledByServiceWorker(page);
  await page.context().setOffline(true);
  await page.goto('/noten/subject-0');
  await page.locator('main').waitFor();
});

test('an unknown address shows the way home', async () => {
  const page = await openApp({ path: '/gibt/es/nicht' });
  await page.getByRole('heading', { name: 'Diese Seite gibt es nicht' }).waitFor();
  await page.getByRole('link', { name: 'Zur Startseite' }).click();
  await page.waitForURL('/');
});

async function controlledByServiceWorker(page: Page): Promise<void> {
  await page.waitForFunction(() => navigator.serviceWorker.controller !== null);
}
