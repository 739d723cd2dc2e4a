import type { Browser } from 'playwright-core';
import { openAppPage } from '../appPage.ts';
import { fullPupil } from '../fullPupil.ts';
import { median, ms } from './figures.ts';
import { servedApp } from './serving.ts';

const ROUNDS = 5;

/** The pages to open, each by a click on the previous one. */
const STEPS = [
  { name: 'statistics', link: 'a[href="/lernen/statistik"]', shown: '.heatmap-legend' },
  { name: 'learning hub', link: '.top-bar [aria-label="Zurück"]', shown: '.hub-grid' },
];

/** How long the browser is blocked while the learning pages open, with 10,000 cards. */
export async function benchLearning(browser: Browser): Promise<void> {
  await using app = await servedApp();
  const data = { ...fullPupil(Date.now()) };
  const page = await openAppPage(browser, app.url, { data, path: '/lernen' });
  await page.locator('.hub-grid').waitFor();
  await page.waitForLoadState('networkidle');

  const pauses: number[][] = STEPS.map(() => []);
  for (let round = 0; round < ROUNDS; round += 1) {
    for (const [index, step] of STEPS.entries()) {
      pauses[index].push(await page.evaluate(longestPause, step));
    }
  }
  await page.context().close();

  for (const [index, { name }] of STEPS.entries()) {
    const [first, ...later] = pauses[index];
    console.log(
      `Longest pause while the ${name} opens: ${ms(first)} at first, then ${ms(median(later))}. Goal: none over 50 ms.`,
    );
  }
}

/** Runs in the page. The longest task until 0.5 s after the next page appears; 0 if below 50 ms. */
async function longestPause({ link, shown }: (typeof STEPS)[number]): Promise<number> {
  const tasks: PerformanceEntry[] = [];
  const observer = new PerformanceObserver((list) => tasks.push(...list.getEntries()));
  observer.observe({ type: 'longtask' });
  // Work that this script starts directly would not be reported as a task.
  setTimeout(() => document.querySelector<HTMLElement>(link)?.click());
  while (!document.querySelector(shown)?.checkVisibility())
    await new Promise(requestAnimationFrame);
  await new Promise((settled) => setTimeout(settled, 500));
  observer.disconnect();
  return Math.max(0, ...tasks.map(({ duration }) => duration));
}
