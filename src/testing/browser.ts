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

/** For all tests of the file that calls this while it loads. */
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
 * Without what most tests would only wait for: the service worker, which fetches every file of the
 * app, sheets that glide in, and blurs, which a machine without a graphics card computes itself.
 * A test about them asks for them.
 */
const QUIET: AppPageOptions = { reducedMotion: 'reduce', serviceWorkers: 'block' };
const NO_BLUR =
  '*, ::before, ::after { backdrop-filter: none !important; filter: none !important }';

/**
 * The built app in a browser that knows nothing but the given data. The backend behind it belongs
 * to this test file. The test fails when the page leaves an error uncaught.
 */
export async function openApp(options?: AppPageOptions): Promise<Page> {
  const css = options?.reducedMotion === 'no-preference' ? undefined : NO_BLUR;
  const page = await openAppPage(browser, app.url, { ...QUIET, css, ...options });
  // Only ends what hangs: on a busy machine, three landing pages at once took more than 20 s.
  page.setDefaultTimeout(60_000);
  page.on('pageerror', (error) => crashes.push(error));
  page.on('console', (message) => {
    // What the page's own policy or its host's headers have blocked.
    if (/Content Security Policy|Permissions policy/.test(message.text()))
      crashes.push(new Error(message.text()));
  });
  pressStandingTargets(page);
  page.goto = afterStepBack(page, page.goto.bind(page));
  page.reload = afterStepBack(page, page.reload.bind(page));
  return page;
}

/** A page that is loading while the worker takes over stays without it; the next one has it. */
export async function serviceWorkerActivated(page: Page): Promise<void> {
  const state = async () => (await navigator.serviceWorker.getRegistration())?.active?.state;
  await expect.poll(() => page.evaluate(state)).toBe('activated');
}

/** An empty page with the app's stylesheet. The app does not run there, and so writes no look. */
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
 * A sheet that has just closed steps back off its history entry (`LayerRouter`), and that step
 * cancels a navigation begun in the same moment. Only a test is that quick.
 */
function afterStepBack<Args extends unknown[], Result>(
  page: Page,
  navigate: (...args: Args) => Promise<Result>,
): (...args: Args) => Promise<Result> {
  const isOffGuard = () => history.state?.isGuard !== true;
  return async (...args) => {
    // An open sheet stays on its entry.
    await page.waitForFunction(isOffGuard, undefined, { timeout: 2000 }).catch(() => {});
    return navigate(...args).catch((error) => {
      if (!String(error).includes('net::ERR_ABORTED')) throw error;
      return navigate(...args);
    });
  };
}
