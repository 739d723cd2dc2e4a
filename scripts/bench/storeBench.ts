/*
 * Opens a page that holds the store, lets `measureStore` do all the timing inside it, and prints
 * the returned figures. Loads are set against bare reads of the same tables, actions against the
 * same actions in an empty planner.
 */
import type { Browser } from 'playwright-core';
import { ms, ratio } from './figures.ts';
import { servedPages } from './serving.ts';

/** How fast the store is with all records that a pupil enters in eight years. */
export async function benchStore(browser: Browser): Promise<void> {
  // Disposal runs in reverse order, so the context closes before the server behind it.
  await using pages = await servedPages(['store.html']);
  await using context = await browser.newContext({ locale: 'de-DE', timezoneId: 'Europe/Berlin' });
  const page = await context.newPage();
  await page.goto(`${pages.url}/store.html`);
  // The page's own script defines the function, so calling it before that script has run would
  // fail.
  await page.waitForFunction(() => 'measureStore' in globalThis);
  const { loads, replacedLists, empty, full } = await page.evaluate(() =>
    globalThis.measureStore(),
  );

  const { bareReads, first, second } = loads;
  console.log(
    `Load of a full planner: ${ms(first)}, ${ratio(first, bareReads)} the bare reads (${ms(bareReads)}); a second load ${ratio(second, bareReads)}. Goal: at most 1.5 times.`,
  );
  console.log(
    `Lists that a second load replaced without need: ${replacedLists.join(', ') || 'none'}. Goal: none.`,
  );
  console.log(
    `Until a ticked task is in the state: ${ms(full.tickTask)}, ${ratio(full.tickTask, empty.tickTask)} that of an empty planner. Goal: one frame (16 ms).`,
  );
  console.log(
    `Until a new grade is in the state: ${ms(full.addGrade)}, ${ratio(full.addGrade, empty.addGrade)} that of an empty planner. Goal: one frame (16 ms).`,
  );
}
