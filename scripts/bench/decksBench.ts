import type { Browser } from 'playwright-core';
import { openAppPage } from '../appPage.ts';
import { median, ms } from './figures.ts';
import { CARDS, DECKS, LARGE_DECK, manyCards } from './manyCards.ts';
import { servedApp } from './serving.ts';

const ROUNDS = 5;

/** How fast the decks page, its search and a large deck are for a pupil with very many cards. */
export async function benchDecks(browser: Browser): Promise<void> {
  await using app = await servedApp();
  const page = await openAppPage(browser, app.url, { path: '/karteikarten', data: manyCards() });
  await page.locator('.deck-tile').first().waitFor();

  const deckPauses: number[] = [];
  const decksPauses: number[] = [];
  let rows = 0;
  for (let round = 0; round < ROUNDS; round += 1) {
    const toDeck = { link: '[href$="/deck-0"]', shown: '.deck-card-row' };
    deckPauses.push(await page.evaluate(longestPause, toDeck));
    rows = await page.locator('.deck-card-row').count();
    decksPauses.push(await page.evaluate(longestPause, { shown: '.deck-tile' }));
  }
  const keys = await page.evaluate(timeKeystrokes, 'word 9999');
  await page.context().close();

  console.log(
    `${CARDS} cards in ${DECKS} decks. Longest pause on opening (0 when none reaches 50 ms): the decks page ${ms(median(decksPauses))}, a deck of ${LARGE_DECK} cards ${ms(median(deckPauses))}, with ${rows} rows in the page. Goal: none over 50 ms. A keystroke in the search, without drawing: ${ms(median(keys))}. Goal: one frame.`,
  );
}

/** Follows `link`, or goes back without it. Returns the longest task until the page is drawn. */
async function longestPause({ link, shown }: { link?: string; shown: string }): Promise<number> {
  const nextPaint = () => new Promise((done) => requestAnimationFrame(() => setTimeout(done)));
  await new Promise((done) => setTimeout(done, 1000));
  const tasks: PerformanceEntry[] = [];
  const observer = new PerformanceObserver((list) => tasks.push(...list.getEntries()));
  observer.observe({ type: 'longtask' });
  if (link) document.querySelector<HTMLElement>(link)?.click();
  else history.back();
  while (!document.querySelector(shown)) await nextPaint();
  await nextPaint();
  return Math.max(0, ...[...tasks, ...observer.takeRecords()].map(({ duration }) => duration));
}

/** Milliseconds from each key until the field is laid out again. */
async function timeKeystrokes(text: string): Promise<number[]> {
  document.querySelector<HTMLElement>('.page input[type=search]')?.focus();
  const times: number[] = [];
  for (const key of text) {
    await new Promise((done) => setTimeout(done, 200));
    const start = performance.now();
    document.execCommand('insertText', false, key);
    await Promise.resolve();
    document.body.getBoundingClientRect();
    times.push(performance.now() - start);
  }
  await new Promise((done) => setTimeout(done, 1000));
  if (document.querySelector('.deck-tile')) throw new Error('The search has not run');
  return times;
}
