import { gzipSync } from 'node:zlib';
import type { Browser, Page } from 'playwright-core';
import { VIEWPORTS } from '../appPage.ts';
import { CPU_SLOWDOWN, median, ms, ratio } from './figures.ts';
import { servedApp, servedPages } from './serving.ts';

const ROUNDS = 9;

/** On the clock of the page, which starts with the visit. */
interface FirstPage {
  shownAt?: number;
  answeredAt?: number;
}

declare global {
  var firstPage: FirstPage;
}

/** How a new visitor meets the first page, against pages that hold little but the libraries. */
export async function benchStart(browser: Browser): Promise<void> {
  await using app = await servedApp();
  await using floors = await servedPages(['bare.html', 'empty.html']);
  const urls = [app.url, `${floors.url}/bare.html`, `${floors.url}/empty.html`];

  const appSize = await downloadSize(browser, urls[0]);
  const bareSize = await downloadSize(browser, urls[1]);
  console.log(
    `Download before the first page: ${kilobytes(appSize.code)}, ${ratio(appSize.code, bareSize.code)} the bare libraries (${kilobytes(bareSize.code)}). Goal: at most 220 kB. Fonts and pictures, which it does not wait for: ${kilobytes(appSize.media)}.`,
  );

  // By turns, so that all suffer alike from what else the machine does.
  const times: number[][] = urls.map(() => []);
  for (let round = 0; round < ROUNDS; round += 1) {
    for (const [index, url] of urls.entries()) times[index].push(await timeToAnswer(browser, url));
  }
  const [appTime, bareTime, emptyTime] = times.map(median);
  console.log(
    `Until the first page answers a tap: ${ms(appTime)}, ${ratio(appTime, emptyTime)} an empty page (${ms(emptyTime)}). Goal: at most 1.5 times. The bare libraries with a database of one table: ${ratio(bareTime, emptyTime)}.`,
  );
}

/** Bytes as a host sends them: the code asked for before the first button is there, and all media. */
async function downloadSize(browser: Browser, url: string) {
  const page = await visit(browser, url, { isTapping: false });
  await page.waitForFunction(() => firstPage.shownAt);
  await page.waitForLoadState('networkidle');
  const files = await page.evaluate(() =>
    [...performance.getEntriesByType('navigation'), ...performance.getEntriesByType('resource')]
      // Answers of the backend are no part of the page.
      .filter(({ name }) => !name.includes('/rest/'))
      .map(({ name, startTime }) => ({ name, isEarly: startTime < (firstPage.shownAt ?? 0) })),
  );
  await page.context().close();

  const size = { code: 0, media: 0 };
  for (const { name, isEarly } of files) {
    const body = await (await fetch(name)).bytes();
    if (/\.(woff2|png|webp)$/.test(name)) size.media += body.length;
    else if (isEarly) size.code += gzipSync(body).length;
  }
  return size;
}

/** Milliseconds from the visit until a tap on the first button changes the page. */
async function timeToAnswer(browser: Browser, url: string): Promise<number> {
  const page = await visit(browser, url, { isTapping: true });
  const answered = await page.waitForFunction(() => firstPage.answeredAt);
  const time = await answered.jsonValue();
  await page.context().close();
  return time ?? Number.NaN;
}

async function visit(browser: Browser, url: string, options: { isTapping: boolean }) {
  const context = await browser.newContext({
    viewport: VIEWPORTS.phone,
    locale: 'de-DE',
    serviceWorkers: 'block',
  });
  const page: Page = await context.newPage();
  const devtools = await context.newCDPSession(page);
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: CPU_SLOWDOWN });
  await page.addInitScript(watchFirstPage, options);
  await page.goto(url);
  return page;
}

function watchFirstPage({ isTapping }: { isTapping: boolean }): void {
  globalThis.firstPage = {};
  const everything = { subtree: true, childList: true, attributes: true, characterData: true };

  function tap(button: HTMLElement) {
    new MutationObserver(() => {
      firstPage.answeredAt ??= performance.now();
    }).observe(document.body, everything);
    button.click();
  }

  const waiting = new MutationObserver(() => {
    const button = document.querySelector('button');
    if (!button) return;
    waiting.disconnect();
    firstPage.shownAt = performance.now();
    // Nobody taps what has not been drawn.
    if (isTapping) requestAnimationFrame(() => tap(button));
  });
  waiting.observe(document, everything);
}

function kilobytes(bytes: number): string {
  return `${Math.round(bytes / 1000)} kB`;
}
