import type { Browser, Page } from 'playwright-core';
import { afterAll, afterEach, beforeAll, expect, inject } from 'vitest';
import { type AppPageOptions, openAppPage } from '../../scripts/appPage.ts';
import { serveApp } from '../../scripts/appServer.ts';
import { launchChromium } from '../../scripts/chromium.ts';
import { pressStandingTargets } from './standingTargets.ts';

let browser: Browser;
let app: Awaited<ReturnType<typeof serveApp>>;
let crashes: Error[] = [];
let hasNotifications = false;

/** Runs the tests of a file in a browser that can show notifications; call it at the top level. */
export function requireNotifications(): void {
  hasNotifications = true;
}

beforeAll(async () => {
  const serving = serveApp({ folder: inject('appFolder'), port: 0 });
  [browser, app] = await Promise.all([launchChromium({ hasNotifications }), serving]);
});

afterEach(async () => {
  await Promise.all(browser.contexts().map((context) => context.close()));
  const found = crashes;
  crashes = [];
  expect(found, 'errors that the page did not catch').toEqual([]);
});

afterAll(async () => {
  await browser?.close();
  await app?.close();
});

/**
 * Switches off what only slows most tests down: the service worker, which fetches every file of the
 * app, animations, and blurs, which are slow without a graphics card.
 */
const QUIET: AppPageOptions = { reducedMotion: 'reduce', serviceWorkers: 'block' };
const NO_BLUR =
  '*, ::before, ::after { backdrop-filter: none !important; filter: none !important }';

/**
 * Opens the built app in a new browser profile that contains only the given data. Each test file
 * has its own backend. The test fails if the page does not catch an error.
 */
export async function openApp(options?: AppPageOptions): Promise<Page> {
  const css = options?.reducedMotion === 'no-preference' ? undefined : NO_BLUR;
  const page = await openAppPage(browser, app.url, { ...QUIET, css, ...options });
  page.on('pageerror', (error) => crashes.push(error));
  page.on('console', (message) => {
    // The browser logs what the page's own policy or its host's headers have blocked.
    if (/Content Security Policy|Permissions policy/.test(message.text()))
      crashes.push(new Error(message.text()));
  });
  pressStandingTargets(page);
  page.goto = afterStepBack(page, page.goto.bind(page));
  page.reload = afterStepBack(page, () => reloadItself(page));
  return page;
}

/** Waits until the service worker is active, and so answers the requests of the open page. */
export async function serviceWorkerActivated(page: Page): Promise<void> {
  const state = async () => (await navigator.serviceWorker.getRegistration())?.active?.state;
  await expect.poll(() => page.evaluate(state)).toBe('activated');
}

/**
 * An empty page with the stylesheets that every page of the app loads first. The app does not run
 * there, and sets no colours.
 */
export async function openStyledPage(): Promise<Page> {
  const index = await (await fetch(app.url)).text();
  const sheets = index.match(/<link rel="stylesheet"[^>]*>/g) ?? [];
  expect(sheets, 'sheets of the first page').not.toEqual([]);

  const page = await browser.newPage();
  await page.route(`${app.url}/`, (route) =>
    route.fulfill({ contentType: 'text/html', body: `<!doctype html>${sheets.join('')}` }),
  );
  await page.goto(app.url);
  return page;
}

/**
 * If the browser reloads a page just as a layer adds its history entry, the browser takes the entry below
 * for the open one. The app's next step back would then leave the app.
 */
async function reloadItself(page: Page): Promise<null> {
  await Promise.all([
    page.waitForEvent('domcontentloaded'),
    page.evaluate(() => location.reload()),
  ]);
  await page.waitForLoadState();
  return null;
}

/**
 * Waits before a navigation: when a sheet closes, `LayerRouter` goes back by one history entry,
 * which would cancel a navigation that begins at the same moment. Only a test is that quick.
 */
function afterStepBack<Args extends unknown[], Result>(
  page: Page,
  navigate: (...args: Args) => Promise<Result>,
): (...args: Args) => Promise<Result> {
  const isOffGuard = () => history.state?.isGuard !== true;
  const standsStill = async () => {
    await page.waitForFunction(isOffGuard, undefined, { timeout: 2000 });
    // Another layer may be about to open, or the way back to begin.
    await page.waitForTimeout(100);
    await page.waitForFunction(isOffGuard, undefined, { timeout: 2000 });
  };
  return async (...args) => {
    // A sheet that is still open keeps its history entry, so the wait times out.
    await standsStill().catch(() => {});
    return navigate(...args).catch((error) => {
      if (!String(error).includes('net::ERR_ABORTED')) throw error;
      return navigate(...args);
    });
  };
}
