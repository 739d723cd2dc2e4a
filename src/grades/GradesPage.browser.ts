import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { openApp } from '#/testing/browser.ts';

/** How far below the top of the list today stands, as a share of its height. */
function placeOfToday(page: Page): Promise<number> {
  return page.locator('.timeline').evaluate((list) => {
    const marker = list.querySelector('.today-marker') ?? list;
    const top = marker.getBoundingClientRect().top - list.getBoundingClientRect().top;
    return top / list.clientHeight;
  });
}

test('the exams begin with today in view, and stay where they were left', async () => {
  const page = await openApp({ path: '/noten', data: 'full' });
  const list = page.locator('.timeline');
  await list.waitFor();
  expect(await placeOfToday(page)).toBeCloseTo(0.28, 1);

  await list.evaluate((box) => box.scrollTo(0, 40));
  await page.getByRole('button', { name: 'Heute' }).click();
  await page.waitForURL('/');
  await list.waitFor({ state: 'hidden' });
  await page.getByRole('button', { name: 'Noten' }).click();
  await list.waitFor();
  expect(await list.evaluate((box) => box.scrollTop)).toBe(40);
});

test('a subject has a bar as soon as its row is wide enough', async () => {
  const page = await openApp({ path: '/noten', data: 'full' });
  const row = page.locator('.subject-row').first();
  await row.waitFor();
  for (const [width, rowWidth, hasBar] of [
    [501, 459, false],
    [502, 460, true],
  ] as const) {
    await page.setViewportSize({ width, height: 844 });
    expect((await row.boundingBox())?.width).toBe(rowWidth);
    expect(await row.locator('.target-bar').isVisible()).toBe(hasBar);
  }
});

test('a tap reads the chart', async () => {
  const page = await openApp({ path: '/noten', data: 'full' });
  const chart = page.getByRole('slider', { name: 'Notenverlauf' });
  await chart.scrollIntoViewIfNeeded();
  await chart.tap({ position: { x: 20, y: 60 } });
  await page.locator('.chart-reading').getByText('Gesamtschnitt').waitFor();
});
