import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { openApp } from '#/testing/browser.ts';
import { sampleRecords } from '#/testing/sampleRecords.ts';

/** October 2026: the 13th is a Tuesday. */
const october = (day: number, hour: number) => new Date(2026, 9, day, hour);
const TUESDAY_EVENING = october(13, 21);

/** Shows the app again at this time, as a phone does with an app that it kept in memory. */
async function wakeAt(page: Page, time: Date) {
  await page.clock.setFixedTime(time);
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
}

async function openInTheEvening(viewport: 'phone' | 'desktop', path = '/'): Promise<Page> {
  const data = sampleRecords('full', TUESDAY_EVENING.getTime());
  const page = await openApp({ path, viewport, data });
  await page.clock.setFixedTime(TUESDAY_EVENING);
  await page.reload();
  return page;
}

const openTab = (page: Page, name: string) =>
  page.getByRole('navigation').getByRole('button', { name, exact: true }).tap();

test.each([
  ['Planen', 'Heute', 'Lernen', 'Noten'],
  ['Noten', 'Planen', 'Lernen', 'Heute'],
])('an app left open on "%s" for a night or a weekend shows today on each tab', async (...tabs) => {
  const page = await openInTheEvening('phone');
  // Only the active page: while it slides in, the previous page is still visible.
  const inSight = page.locator('.page-carousel > section:not([inert])');
  const todayOnTab: Record<string, (date: string, days: string) => Promise<unknown>> = {
    Heute: (date) => inSight.getByText(date).waitFor(),
    Planen: (date) => expect.poll(() => firstDayInSight(page)).toBe(date),
    Lernen: (date) => inSight.locator(`[data-today][aria-label^=${date.slice(0, 2)}]`).waitFor(),
    Noten: (_date, days) => inSight.getByText(days).first().waitFor(),
  };
  const everyTabShows = async (date: string, days: string) => {
    for (const tab of tabs) {
      await openTab(page, tab);
      await todayOnTab[tab](date, days);
    }
    await openTab(page, tabs[0]);
    await todayOnTab[tabs[0]](date, days);
  };

  await everyTabShows('Dienstag, 13. Oktober', 'in 5 Tagen');
  await wakeAt(page, october(14, 7));
  await everyTabShows('Mittwoch, 14. Oktober', 'in 4 Tagen');
  await wakeAt(page, october(19, 7));
  await everyTabShows('Montag, 19. Oktober', 'in 2 Tagen');
});

test('the planner still shows the chosen week on the next day', async () => {
  const page = await openInTheEvening('desktop', '/planen');
  await wakeAt(page, october(18, 19));
  await page.getByRole('button', { name: 'Nächste Woche' }).click();
  await page.getByText('19.–23. Okt').waitFor();
  await wakeAt(page, october(19, 7));
  await page.getByText('Diese Woche', { exact: true }).waitFor();
  await page.getByText('19.–23. Okt').waitFor();
});

/** The day at the top of the agenda. */
function firstDayInSight(page: Page): Promise<string | null | undefined> {
  return page.locator('.agenda-feed').evaluate((feed) => {
    const top = feed.getBoundingClientRect().top;
    const days = [...feed.querySelectorAll('.agenda-day')];
    // The day may begin further down: on a Monday, the week's heading is above it.
    const first = days.find((day) => day.getBoundingClientRect().bottom > top + 2);
    return first?.getAttribute('aria-label');
  });
}
