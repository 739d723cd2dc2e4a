import type { Browser } from 'playwright-core';
import { fullUpperSchool } from '../../src/testing/fullUpperSchool.ts';
import { openAppPage } from '../appPage.ts';
import { median, ms, SLOWED, slowDown } from './figures.ts';
import { servedApp } from './serving.ts';

/** How long the course matrix and the target cockpit take to respond to a tap, with 15 subjects. */
export async function benchAbitur(browser: Browser): Promise<void> {
  await using app = await servedApp();
  const data = fullUpperSchool(Date.now());
  const page = await openAppPage(browser, app.url, { path: '/noten?view=overview', data });
  await page.locator('.course-matrix').waitFor();

  await slowDown(page);
  const matrix = await page.evaluate(timeTaps, 'button.course-matrix-points');
  await page.locator('.abitur-goal').click();
  await page.locator('.target-cockpit').waitFor();
  const cockpit = await page.evaluate(timeTaps, '.cockpit-presets > button');
  console.log(
    `Until a tap is answered (${SLOWED}, without drawing): matrix ${ms(median(matrix))}, cockpit ${ms(median(cockpit))}. Goal: one frame (16 ms).`,
  );
  await page.context().close();
}

/** Milliseconds from each tap until the page is laid out again. */
async function timeTaps(selector: string): Promise<number[]> {
  const times: number[] = [];
  for (const button of [...document.querySelectorAll<HTMLElement>(selector)].slice(0, 15)) {
    await new Promise((resolve) => setTimeout(resolve, 500));
    const start = performance.now();
    button.click();
    await Promise.resolve();
    document.body.getBoundingClientRect();
    times.push(performance.now() - start);
    // A tap on a cell of the matrix opens a dialog, which is closed again. The cockpit is a sheet
    // itself and stays open.
    if (!button.closest('.sheet')) document.querySelector<HTMLElement>('.scrim')?.click();
  }
  return times;
}
