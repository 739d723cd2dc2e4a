import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Browser } from 'playwright-core';
import { openAppPage } from '../appPage.ts';
import { buildApp, serveApp } from '../appServer.ts';

const ROWS = 10;
/** As slow as a phone of some years ago. */
const CPU_SLOWDOWN = 4;

/** How long the what-if calculator works on a tap, with many rows of the widest scale. */
export async function benchWhatIf(browser: Browser): Promise<void> {
  const folder = await mkdtemp(join(tmpdir(), 'pultino-what-if-bench-'));
  await buildApp(folder);
  const app = await serveApp({ folder, port: 0 });
  const page = await openAppPage(browser, app.url, { path: '/noten/subject-0', data: 'upper' });
  await page.getByRole('button', { name: 'Was-wäre-wenn-Rechner' }).click();
  for (let row = 0; row < ROWS; row += 1) {
    await page.getByRole('button', { name: 'Hypothetische Note' }).click();
  }

  const devtools = await page.context().newCDPSession(page);
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: CPU_SLOWDOWN });
  const times = await page.evaluate(timeTaps);
  const median = times.sort((a, b) => a - b)[Math.floor(times.length / 2)];
  console.log(
    `Until the what-if calculator has answered a tap: ${median.toFixed(1)} ms. Goal: one frame (16 ms).`,
  );

  await page.context().close();
  await app.close();
  await rm(folder, { recursive: true });
}

/** Milliseconds from each tap until the page is laid out anew. */
async function timeTaps(): Promise<number[]> {
  const times: number[] = [];
  for (const button of document.querySelectorAll<HTMLElement>('.what-if-values > button')) {
    await new Promise(requestAnimationFrame);
    const start = performance.now();
    button.click();
    await Promise.resolve();
    document.body.getBoundingClientRect();
    times.push(performance.now() - start);
  }
  return times;
}
