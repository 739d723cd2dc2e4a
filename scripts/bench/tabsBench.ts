import type { Browser } from 'playwright-core';
import { openAppPage } from '../appPage.ts';
import { fullPupil } from '../fullPupil.ts';
import { median, ms } from './figures.ts';
import { servedApp } from './serving.ts';

const ROUNDS = 7;

/** How smoothly the app changes between "Heute" and "Noten" with eight school years of records. */
export async function benchTabs(browser: Browser): Promise<void> {
  await using app = await servedApp();
  const pupil = fullPupil(Date.now());
  // The test browser has no GPU, so drawing the glass effects would take longer than all the rest.
  const settings = pupil.settings.map((record) => ({ ...record, glassEffects: false }));
  const page = await openAppPage(browser, app.url, { data: { ...pupil, settings } });
  await page.locator('.page-carousel').waitFor();
  await page.waitForLoadState('networkidle');

  const changes: number[][] = [];
  const rests: number[][] = [];
  for (let round = 0; round < ROUNDS; round += 1) {
    for (const tab of ['noten', 'heute']) {
      rests.push(await page.evaluate(timeFrames, null));
      changes.push(await page.evaluate(timeFrames, tab));
    }
  }
  await page.context().close();

  const longest = median(changes.map((frames) => Math.max(...frames)));
  console.log(
    `Frames a second during a tab change (glass effects off): ${perSecond(changes)}, against ${perSecond(rests)} at rest. Goal: above 50. Its longest frame: ${ms(longest)}; ${ms(Math.max(...changes[0]))} when the page is shown for the first time.`,
  );
}

/** The length of each frame in ms, from a tap on the tab until its page is shown, or while idle. */
async function timeFrames(tab: string | null): Promise<number[]> {
  const carousel = document.querySelector('.page-carousel');
  let isOver = false;
  const end = () => {
    isOver = true;
  };

  let last = await new Promise(requestAnimationFrame);
  if (tab) {
    carousel?.addEventListener('scrollend', end, { once: true });
    document.querySelector<HTMLElement>(`[data-fly-target="${tab}"]`)?.click();
  } else {
    setTimeout(end, 500);
  }

  const frames: number[] = [];
  while (!isOver) {
    const time = await new Promise(requestAnimationFrame);
    frames.push(time - last);
    last = time;
  }
  return frames;
}

function perSecond(runs: number[][]): number {
  const total = (frames: number[]) => frames.reduce((sum, time) => sum + time, 0);
  return Math.round(median(runs.map((frames) => (1000 * frames.length) / total(frames))));
}
