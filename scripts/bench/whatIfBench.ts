import type { Browser } from 'playwright-core';
import { openAppPage } from '../appPage.ts';
import { median, ms, SLOWED, slowDown } from './figures.ts';
import { servedApp } from './serving.ts';

const ROWS = 10;
const FRAME_MS = 16;

/** How long the what-if calculator takes to respond to a tap, with many rows. */
export async function benchWhatIf(browser: Browser): Promise<void> {
  await using app = await servedApp();
  const page = await openAppPage(browser, app.url, { path: '/noten/subject-0', data: 'full' });
  await page.getByRole('button', { name: 'Was-wäre-wenn-Rechner' }).click();
  for (let row = 0; row < ROWS; row += 1) {
    await page.getByRole('button', { name: 'Note ausprobieren' }).click();
  }

  await slowDown(page);
  const times = await page.evaluate(timeTaps);
  const inTime = times.filter((time) => time <= FRAME_MS).length;
  console.log(
    `Until the what-if calculator has answered a tap (${SLOWED}, without drawing): ${ms(median(times))}; ${inTime} of ${times.length} taps in time. Goal: one frame (${FRAME_MS} ms).`,
  );
  await page.context().close();
}

/** Milliseconds from each tap until the page is laid out again. */
async function timeTaps(): Promise<number[]> {
  const times: number[] = [];
  for (const button of document.querySelectorAll<HTMLElement>(
    '.what-if-row .mark-pad-marks > button',
  )) {
    await new Promise(requestAnimationFrame);
    const start = performance.now();
    button.click();
    await Promise.resolve();
    document.body.getBoundingClientRect();
    times.push(performance.now() - start);
  }
  return times;
}
