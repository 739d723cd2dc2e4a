import type { Browser, Page } from 'playwright-core';
import { afterAll, afterEach, beforeAll, expect, inject } from 'vitest';
import { type AppPageOptions, openAppPage } from '../../scripts/appPage.ts';
import { launchChromium } from '../../scripts/chromium.ts';

let browser: Browser;
let crashes: Error[] = [];

beforeAll(async () => {
  browser = await launchChromium();
});

afterEach(async () => {
  await Promise.all(browser.contexts().map((context) => context.close()));
  const found = crashes;
  crashes = [];
  expect(found, 'errors that the page did not catch').toEqual([]);
});

afterAll(() => browser?.close());

/**
 * The built app in a browser that knows nothing but the given data, with a backend of its own
 * behind it. The test fails when the page leaves an error uncaught.
 */
export async function openApp(options?: AppPageOptions): Promise<Page> {
  const page = await openAppPage(browser, inject('appUrl'), options);
  page.setDefaultTimeout(20_000);
  page.on('pageerror', (error) => crashes.push(error));
  return page;
}
