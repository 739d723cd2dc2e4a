import type { Browser, BrowserContext, Page } from 'playwright-core';
import { type AppPageOptions, openAppPage } from '../appPage.ts';
import { fullPupil } from '../fullPupil.ts';
import { median, ms, ratio } from './figures.ts';
import { servedApp } from './serving.ts';

const ROUNDS = 7;

/** The button that unfolds the done tasks, or the only button of `bare.html`. */
const TAPPED = '.done-tasks > button, #root > button';

/** From the moment when the store has read all records until the home page is drawn. */
interface HomeStart {
  duration: number;
  /** The longest task during this time; 0 if none took 50 ms. Both values are in milliseconds. */
  pause: number;
}

declare global {
  var homeStart: Promise<HomeStart>;
  var answeredAt: Promise<number>;
}

/** Whether eight school years of records make the home page slower. */
export async function benchHome(browser: Browser): Promise<void> {
  await using app = await servedApp(['bare.html']);
  const pupils: AppPageOptions['data'][] = [{ ...fullPupil(Date.now()) }, 'demo'];
  const pages: Page[] = [];
  for (const data of pupils) {
    const page = await openAppPage(browser, app.url, { data });
    await page.locator('.home-page').waitFor();
    await page.addInitScript(watchHomeStart);
    await page.goto('about:blank');
    pages.push(page);
  }

  // The pages are measured alternately, so that other work of the machine slows both equally.
  const starts: HomeStart[][] = pages.map(() => []);
  for (let round = 0; round < ROUNDS; round += 1) {
    for (const [index, page] of pages.entries()) {
      await page.goto(app.url);
      starts[index].push(await page.evaluate(() => homeStart));
      await page.goto('about:blank');
    }
  }
  await compareFirstTap(pages[0].context(), app.url);
  for (const page of pages) await page.context().close();

  const [full, demo] = starts.map((rounds) => ({
    duration: median(rounds.map(({ duration }) => duration)),
    pause: median(rounds.map(({ pause }) => pause)),
  }));
  console.log(
    `From the loaded store to the drawn home page: ${ms(full.duration)}, ${ratio(full.duration, demo.duration)} the demo pupil's (${ms(demo.duration)}). Goal: at most 1.5 times. Longest pause: ${ms(full.pause)}, the demo pupil's ${ms(demo.pause)}. Goal: none over 50 ms.`,
  );
}

/** Compares the home page with `bare.html`, which reads the same database and shows one button. */
async function compareFirstTap(context: BrowserContext, url: string): Promise<void> {
  const page = await context.newPage();
  await page.addInitScript(tapAtOnce, TAPPED);
  const times: number[][] = [[], []];
  for (let round = 0; round < ROUNDS; round += 1) {
    for (const [index, path] of ['/', '/bare.html?database=merkheft'].entries()) {
      await page.goto(url + path);
      times[index].push(await page.evaluate(() => answeredAt));
      await page.goto('about:blank');
    }
  }
  const [home, bare] = times.map(median);
  console.log(
    `Until the home page of a returning pupil has answered a tap: ${ms(home)}, ${ratio(home, bare)} the bare libraries with the bare reads of the same database (${ms(bare)}). Goal: at most 1.5 times.`,
  );
}

/** Runs in the page: taps the button once it is drawn, and notes when the result is drawn. */
function tapAtOnce(selector: string): void {
  const nextPaint = () => new Promise((done) => requestAnimationFrame(() => setTimeout(done)));
  async function measure(): Promise<number> {
    let button: HTMLElement | null = null;
    while (!button) {
      await nextPaint();
      button = document.querySelector(selector);
    }
    const section = button.parentElement;
    const before = section?.textContent;
    button.click();
    while (section?.textContent === before) await nextPaint();
    return performance.now();
  }
  globalThis.answeredAt = measure();
}

/** Runs in the page, so it can use nothing from outside this function. */
function watchHomeStart(): void {
  let readAt = 0;
  for (const source of [IDBObjectStore.prototype, IDBIndex.prototype]) {
    const { getAll } = source;
    source.getAll = function (this: IDBObjectStore | IDBIndex, ...query) {
      const request = getAll.apply(this, query);
      request.addEventListener('success', () => {
        // Holidays are ignored, because pages read them themselves after the store has loaded.
        const { name } = 'objectStore' in this ? this.objectStore : this;
        if (request.result.length > 0 && name !== 'holidays') readAt = performance.now();
      });
      return request;
    };
  }
  const tasks: PerformanceEntry[] = [];
  new PerformanceObserver((list) => tasks.push(...list.getEntries())).observe({ type: 'longtask' });

  async function measure(): Promise<HomeStart> {
    while (!document.querySelector('.home-page')) await new Promise(requestAnimationFrame);
    const from = readAt;
    await new Promise((painted) => setTimeout(painted));
    const to = performance.now();
    // The observer is notified of a task only after a short delay.
    await new Promise((heard) => setTimeout(heard, 200));
    const pauses = tasks.map(
      ({ startTime, duration }) => Math.min(to, startTime + duration) - Math.max(from, startTime),
    );
    return { duration: to - from, pause: Math.max(0, ...pauses) };
  }
  globalThis.homeStart = measure();
}
