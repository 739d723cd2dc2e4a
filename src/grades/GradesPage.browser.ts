import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { openApp } from '#/testing/browser.ts';
import { sampleRecords } from '#/testing/sampleRecords.ts';

/** How far below the top of the list today's marker is, as a share of the list's height. */
function placeOfToday(page: Page): Promise<number> {
  return page.locator('.exam-timeline').evaluate((list) => {
    const marker = list.querySelector('.today-marker') ?? list;
    const top = marker.getBoundingClientRect().top - list.getBoundingClientRect().top;
    return top / list.clientHeight;
  });
}

test('the list of exams opens at today, and keeps its scroll position while another page is open', async () => {
  const page = await openApp({ path: '/noten', data: 'full' });
  const list = page.locator('.exam-timeline');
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

test('a subject row shows its progress bar only if the row is at least 460 px wide', async () => {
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

test('a tap on the chart shows the values at that point', async () => {
  const page = await openApp({ path: '/noten', data: 'full' });
  const chart = page.getByRole('slider', { name: 'Notenverlauf' });
  await chart.scrollIntoViewIfNeeded();
  await chart.tap({ position: { x: 20, y: 60 } });
  await page.locator('.chart-reading').getByText('Gesamtschnitt').waitFor();
});

test('Tab focuses the first coming exam in the list, and the arrow keys move to the others', async () => {
  const page = await openApp({ path: '/noten', viewport: 'desktop', data: 'full' });
  const focused = page.locator(':focus');
  await page.getByRole('button', { name: 'Note hinzufügen' }).focus();
  await page.keyboard.press('Tab');
  expect(await focused.textContent()).toBe('Mathematik · Schulaufgabein 5 Tagen');
  await page.keyboard.press('ArrowDown');
  expect(await focused.textContent()).toBe('Physik · Schulaufgabein 8 Tagen');
  await page.keyboard.press('Tab');
  expect(await focused.textContent()).toContain('Handlungsbedarf');

  // The list is a single Tab stop, which is now the exam that the arrow key has reached.
  await page.keyboard.press('Shift+Tab');
  expect(await focused.textContent()).toBe('Physik · Schulaufgabein 8 Tagen');
  await page.keyboard.press('Shift+Tab');
  expect(await focused.textContent()).toMatch(/^Note hinzufügen/);
});

test('with a single subject and no grades, the first grade can be added', async () => {
  const records = sampleRecords('full', Date.now());
  const data = { ...records, subjects: records.subjects.slice(0, 1), grades: [] };
  const page = await openApp({ path: '/noten', viewport: 'desktop', data });
  await page.getByRole('button', { name: 'Note hinzufügen' }).click();
  await page.getByRole('button', { name: 'Speichern' }).click();
  await page.getByRole('heading', { name: 'Ø 2,00' }).waitFor();
  await page.getByRole('button', { name: 'Fach anlegen' }).waitFor();

  // The list of exams has room for three rows, even beside a column with a single subject.
  const [list, row] = await Promise.all(
    ['.exam-timeline', '.exam-row'].map((selector) => page.locator(selector).boundingBox()),
  );
  expect(list?.height).toBeGreaterThan(3 * Number(row?.height));
});
