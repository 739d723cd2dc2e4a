/*
 * Measures how smoothly the planner moves and how soon a tick shows, then prints all figures
 * together. A phone page gives the frame rate at rest, as the baseline, and while the agenda
 * scrolls. A desktop page then pages weeks, drags a task, pages months and ticks a task; these
 * steps share the page, so each starts from what the previous one left.
 */
import type { Browser, Page } from 'playwright-core';
import { openAppPage } from '../appPage.ts';
import { fullPupil } from '../fullPupil.ts';
import { framesPerSecond, ms } from './figures.ts';
import { servedApp } from './serving.ts';

/** How fast the planner scrolls, drags and ticks tasks with the records of eight school years. */
export async function benchPlanner(browser: Browser): Promise<void> {
  await using app = await servedApp();
  const pupil = fullPupil(Date.now());
  // The test browser has no GPU, so drawing the glass effects would take longer than all the rest.
  const settings = pupil.settings.map((record) => ({ ...record, glassEffects: false }));
  const options = { path: '/planen', data: { ...pupil, settings } };

  const phone = await openAppPage(browser, app.url, options);
  await phone.locator('.agenda-feed').waitFor();
  const rest = await framesPerSecond(phone, () => phone.waitForTimeout(400));
  const agenda = await framesPerSecond(phone, () => scrollBy(phone, '.agenda-feed'));
  await phone.context().close();

  const page = await openAppPage(browser, app.url, { ...options, viewport: 'desktop' });
  await page.locator('.plan-pager').waitFor();
  const weeks = await framesPerSecond(page, () => scrollBy(page, '.plan-pager'));
  // The press lands wherever the pointer is, so the hover must come first. Only the moves are
  // timed, not the press and release.
  await page.getByTitle('Auf einen Tag ziehen').first().hover();
  await page.mouse.down();
  const drag = await framesPerSecond(page, async () => {
    await page.mouse.move(100, 500, { steps: 20 });
    await page.mouse.move(1000, 500, { steps: 20 });
  });
  await page.mouse.up();
  await page.getByRole('tab', { name: 'Monat' }).click();
  const months = await framesPerSecond(page, () => scrollBy(page, '.plan-pager'));
  const tick = await page.evaluate(timeTick);
  await page.context().close();

  console.log(
    `Frames a second in the planner (glass effects off): agenda ${agenda}, paging weeks ${weeks}, paging months ${months}, dragging a task ${drag}, against ${rest} at rest. Goal: above 50. A tick is in the page after ${ms(tick)}. Goal: one frame.`,
  );
}

/** Scrolls down by most of a screen, and waits until the result is drawn. */
function scrollBy(page: Page, selector: string): Promise<void> {
  return page.locator(selector).evaluate(async (box) => {
    box.scrollBy({ top: box.clientHeight * 0.8, behavior: 'smooth' });
    // A box that cannot scroll further sends no `scrollend`, so there must be room below or this
    // wait does not end.
    await new Promise((resolve) => box.addEventListener('scrollend', resolve, { once: true }));
    for (let frame = 0; frame < 3; frame += 1) await new Promise(requestAnimationFrame);
  });
}

async function timeTick(): Promise<number> {
  const check = document.querySelector<HTMLElement>('.planner-tasks .check');
  const start = performance.now();
  check?.click();
  // Yielding once lets updates queued as microtasks reach the page. A later update, a missing task
  // or one that was ticked before the click ends in the error, not in a figure.
  await Promise.resolve();
  if (check?.ariaPressed !== 'true') throw new Error('The task is not ticked');
  return performance.now() - start;
}
