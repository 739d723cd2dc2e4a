import { gzipSync } from 'node:zlib';
import type { Browser } from 'playwright-core';
import { VIEWPORTS } from '../appPage.ts';
import { median, ms, ratio, SLOWED, slowDown } from './figures.ts';
import { servedApp, servedPages } from './serving.ts';

const ROUNDS = 9;

/** On the clock of the page, which starts with the visit. */
interface FirstPage {
  /** The first button stands in the page. */
  builtAt?: number;
  drawnAt?: number;
  /** What a tap on that button brings is drawn. */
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
  const visits: Required<FirstPage>[][] = urls.map(() => []);
  for (let round = 0; round < ROUNDS; round += 1) {
    for (const [index, url] of urls.entries()) visits[index].push(await tapAtOnce(browser, url));
  }
  function against(moment: keyof FirstPage): string {
    const [appTime, bareTime, emptyTime] = visits.map((rounds) =>
      median(rounds.map((times) => times[moment])),
    );
    return `${ms(appTime)}, ${ratio(appTime, emptyTime)} an empty page (${ms(emptyTime)}); the bare libraries with a database of one table: ${ratio(bareTime, emptyTime)}`;
  }
  console.log(`Until the first page is drawn (${SLOWED}): ${against('drawnAt')}.`);
  console.log(
    `Until it has answered a tap with the next page: ${against('answeredAt')}. Goal: at most 1.5 times.`,
  );
}

/** Bytes as a host sends them: the code asked for before the first button is there, and all media. */
async function downloadSize(browser: Browser, url: string) {
  const page = await visit(browser, url, { isTapping: false });
  await page.waitForFunction(() => firstPage.drawnAt);
  await page.waitForLoadState('networkidle');
  const files = await page.evaluate(() =>
    [...performance.getEntriesByType('navigation'), ...performance.getEntriesByType('resource')]
      // Answers of the backend are no part of the page.
      .filter(({ name }) => !name.includes('/rest/'))
      .map(({ name, startTime }) => ({ name, isEarly: startTime < (firstPage.builtAt ?? 0) })),
  );
  await page.context().close();

  const size = { code: 0, media: 0 };
  for (const { name, isEarly } of files) {
    const body = await (await fetch(name)).bytes();
    if (/\.(woff2|png|webp|svg)$/.test(name)) size.media += body.length;
    else if (isEarly) size.code += gzipSync(body).length;
  }
  return size;
}

/** A visitor who taps the first button the moment it is drawn. */
async function tapAtOnce(browser: Browser, url: string): Promise<Required<FirstPage>> {
  const page = await visit(browser, url, { isTapping: true });
  await page.waitForFunction(() => firstPage.answeredAt, null, { polling: 200 });
  const times = await page.evaluate(() => firstPage as Required<FirstPage>);
  await page.context().close();
  return times;
}

async function visit(browser: Browser, url: string, options: { isTapping: boolean }) {
  const context = await browser.newContext({
    viewport: VIEWPORTS.phone,
    locale: 'de-DE',
    serviceWorkers: 'block',
  });
  const page = await context.newPage();
  await slowDown(page);
  await page.addInitScript(watchFirstPage, options);
  await page.goto(url);
  return page;
}

/** Runs in the page, where it can use nothing from outside. */
async function watchFirstPage({ isTapping }: { isTapping: boolean }): Promise<void> {
  globalThis.firstPage = {};
  const nextPaint = () => new Promise((done) => requestAnimationFrame(() => setTimeout(done)));
  // The app's own: the prerendered first screen stands beside its root.
  const firstButton = () =>
    document.querySelector<HTMLElement>('#root .landing-header-end button') ??
    document.querySelector<HTMLElement>('#root button');

  function changeUntil(isThere: () => unknown): Promise<void> {
    return new Promise((done) => {
      const observer = new MutationObserver(() => {
        if (!isThere()) return;
        observer.disconnect();
        done();
      });
      observer.observe(document, { subtree: true, childList: true, characterData: true });
    });
  }

  await changeUntil(firstButton);
  firstPage.builtAt = performance.now();
  await nextPaint();
  firstPage.drawnAt = performance.now();
  if (!isTapping) return;

  // Not any change: a spinner is no answer, nor is what appears by itself meanwhile.
  const label = firstButton()?.textContent;
  const answer = changeUntil(() => firstButton() && firstButton()?.textContent !== label);
  firstButton()?.click();
  await answer;
  await nextPaint();
  firstPage.answeredAt = performance.now();
}

function kilobytes(bytes: number): string {
  return `${Math.round(bytes / 1000)} kB`;
}
