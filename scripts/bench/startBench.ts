import { gzipSync } from 'node:zlib';
import type { Browser, BrowserContext } from 'playwright-core';
import { openAppPage, VIEWPORTS } from '../appPage.ts';
import { median, ms, ratio, SLOWED, slowDown } from './figures.ts';
import { servedApp, servedPages } from './serving.ts';

const ROUNDS = 9;

/** Times in milliseconds since the start of the visit. */
interface FirstPage {
  /** When the awaited content is in the page. */
  readyAt?: number;
  drawnAt?: number;
  /** When the result of a tap on the page's first button is drawn. */
  answeredAt?: number;
}

declare global {
  var firstPage: FirstPage;
}

/**
 * How much new visitors and returning pupils download, and how soon the first page can be used.
 * `bare.html`, with the app's libraries, and `empty.html`, with only a button, are for comparison.
 */
export async function benchStart(browser: Browser): Promise<void> {
  await using app = await servedApp();
  await using floors = await servedPages(['bare.html', 'empty.html']);
  const urls = [app.url, `${floors.url}/bare.html`, `${floors.url}/empty.html`];

  const appSize = await downloadSize(await newVisitor(browser), urls[0], '.landing-showcase');
  const bareSize = await downloadSize(await newVisitor(browser), urls[1], 'button');
  console.log(
    `Download before the first page answers: ${kilobytes(appSize.code)}, ${ratio(appSize.code, bareSize.code)} the bare libraries (${kilobytes(bareSize.code)}). Goal: at most 220 kB. Fonts and pictures, which it does not wait for: ${kilobytes(appSize.media)}.`,
  );
  const pupil = await openAppPage(browser, app.url, { data: 'full' });
  await pupil.locator('.home-page').waitFor();
  const homeSize = await downloadSize(pupil.context(), urls[0], '.home-page');
  console.log(
    `Code, sheets and HTML of the home page of a returning pupil: ${kilobytes(homeSize.code)}. Goal: at most 350 kB.`,
  );

  // The pages are measured alternately, so that other work of the machine slows all equally.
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

/** Bytes as a host sends them: the code that arrives before the content shows, and all media. */
async function downloadSize(context: BrowserContext, url: string, content: string) {
  const page = await context.newPage();
  await page.addInitScript(watchFirstPage, { content, isTapping: false });
  await page.goto(url);
  await page.waitForFunction(() => firstPage.readyAt);
  await page.waitForLoadState('networkidle');
  const files = await page.evaluate(() => {
    const types = ['navigation', 'resource'];
    const entries = types.flatMap((type) => performance.getEntriesByType(type));
    return (entries as PerformanceResourceTiming[]).map(({ name, responseEnd }) => ({
      name,
      isEarly: responseEnd < (firstPage.readyAt ?? 0),
      // Responses of the backend and of other hosts don't count.
      isOfPage: name.startsWith(location.origin) && !name.includes('/v1/'),
    }));
  });
  await context.close();

  const size = { code: 0, media: 0 };
  for (const { name, isEarly } of files.filter(({ isOfPage }) => isOfPage)) {
    const body = await (await fetch(name)).bytes();
    if (/\.(woff2|png|webp|svg)$/.test(name)) size.media += body.length;
    else if (isEarly) size.code += gzipSync(body).length;
  }
  return size;
}

/** Opens the page as a new visitor who taps the first button as soon as it is drawn. */
async function tapAtOnce(browser: Browser, url: string): Promise<Required<FirstPage>> {
  const context = await newVisitor(browser);
  const page = await context.newPage();
  await slowDown(page);
  await page.addInitScript(watchFirstPage, { content: 'button', isTapping: true });
  await page.goto(url);
  await page.waitForFunction(() => firstPage.answeredAt, null, { polling: 200 });
  const times = await page.evaluate(() => firstPage as Required<FirstPage>);
  await context.close();
  return times;
}

function newVisitor(browser: Browser): Promise<BrowserContext> {
  return browser.newContext({
    viewport: VIEWPORTS.phone,
    locale: 'de-DE',
    serviceWorkers: 'block',
  });
}

interface Watched {
  /** The selector of what the root contains once the page is ready. */
  content: string;
  isTapping: boolean;
}

/** Runs in the page, where it can use nothing from outside. */
async function watchFirstPage({ content, isTapping }: Watched): Promise<void> {
  globalThis.firstPage = {};
  const nextPaint = () => new Promise((done) => requestAnimationFrame(() => setTimeout(done)));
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

  await changeUntil(() => document.querySelector(`#root ${content}`));
  firstPage.readyAt = performance.now();
  await nextPaint();
  firstPage.drawnAt = performance.now();
  if (!isTapping) return;

  // The tap has its result when the first button has another label, not when a spinner appears.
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
