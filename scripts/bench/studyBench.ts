/*
 * Measures one large deck in three study modes and prints the results together. `startMode` opens
 * a mode and returns the longest pause; the first session then also serves for timing ratings and
 * swipes, the last for the frame rate of the falling cards. All modes share one page, so Escape
 * must end a session before the next tile can be clicked.
 */
import type { Browser, Page } from 'playwright-core';
import { openAppPage } from '../appPage.ts';
import { framesPerSecond, median, ms } from './figures.ts';
import { CARDS, LARGE_DECK, manyCards } from './manyCards.ts';
import { servedApp } from './serving.ts';

/** How fast a study session is with the largest deck of a pupil with very many cards. */
export async function benchStudy(browser: Browser): Promise<void> {
  await using app = await servedApp();
  const page = await openAppPage(browser, app.url, {
    path: '/karteikarten/deck-0',
    data: manyCards(),
  });

  const flipPause = await startMode(page, 'Aufdecken');
  const answer = median(await page.evaluate(timeRatings));
  // The last rating brought up a new card, which gets the same key press as in `timeRatings`
  // before it is dragged.
  await page.keyboard.press(' ');
  const swipe = await framesPerSecond(page, () => dragToAndFro(page));
  await page.keyboard.press('Escape');

  const testPause = await startMode(page, 'Prüfung');
  await page.keyboard.press('Escape');

  await startMode(page, 'Meteor');
  const fall = await framesPerSecond(page, () => page.waitForTimeout(400));
  await page.context().close();

  console.log(
    `A session of ${LARGE_DECK} out of ${CARDS} cards. Longest pause on opening (0 when none reaches 50 ms): ${ms(flipPause)}, as a test ${ms(testPause)}. Goal: none over 50 ms. From a rating to the next card, without drawing: ${ms(answer)}. Goal: one frame. Frames a second: swiping ${swipe}, falling ${fall}. Goal: above 50.`,
  );
}

/** Returns the longest pause until the mode is drawn, in ms. Pauses under 50 ms count as 0. */
async function startMode(page: Page, title: string): Promise<number> {
  await page.locator('.mode-tile', { hasText: title }).click();
  return page.evaluate(async () => {
    const nextPaint = () => new Promise((done) => requestAnimationFrame(() => setTimeout(done)));
    // Lets the work of the tile click finish first, so that it is not counted as part of the
    // opening.
    await nextPaint();
    const tasks: PerformanceEntry[] = [];
    const observer = new PerformanceObserver((list) => tasks.push(...list.getEntries()));
    observer.observe({ type: 'longtask' });
    document.querySelector<HTMLElement>('.mode-picker-start')?.click();
    while (!document.querySelector('.study-steps')) await nextPaint();
    await nextPaint();
    // `takeRecords` adds entries that the observer has not delivered yet. The 0 covers an empty
    // list, for which `Math.max` would return -Infinity.
    return Math.max(0, ...[...tasks, ...observer.takeRecords()].map(({ duration }) => duration));
  });
}

/** Milliseconds from each rating until the page is laid out again. */
async function timeRatings(): Promise<number[]> {
  const press = (key: string) =>
    document.body.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true }));
  const times: number[] = [];
  for (let card = 0; card < 20; card += 1) {
    press(' ');
    // Gives the page time to react to the first key, outside the measured span.
    await new Promise((done) => setTimeout(done, 100));
    const start = performance.now();
    press('3');
    await Promise.resolve();
    // Asking for the box forces the layout now, so its cost falls within the measured time.
    document.body.getBoundingClientRect();
    times.push(performance.now() - start);
  }
  return times;
}

async function dragToAndFro(page: Page): Promise<void> {
  await page.mouse.move(200, 400);
  await page.mouse.down();
  await page.mouse.move(350, 400, { steps: 20 });
  // Ends where the drag began, so the button is released at no distance from the start.
  await page.mouse.move(200, 400, { steps: 20 });
  await page.mouse.up();
}
