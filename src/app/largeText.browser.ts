import type { Locator } from 'playwright-core';
import { expect, test } from 'vitest';
import { now } from '#/data/base/clock.ts';
import { NO_APP, openSignedIn } from '#/testing/account.ts';
import { openApp } from '#/testing/browser.ts';
import { fullUpperSchool } from '#/testing/fullUpperSchool.ts';
import { pupilRecords } from '#/testing/signedInPupil.ts';
import { VIEWPORTS } from '../../scripts/appPage.ts';

const WIDTH = VIEWPORTS.phone.width;
const css = ':root { --system-scale: 2 }';

test('on a phone with the largest text, every word of the main pages can be read', async () => {
  const page = await openApp({ data: 'full', css });
  for (const path of ['/', '/planen', '/noten', '/lernen', '/einstellungen?section=subjects']) {
    await page.goto(path);
    await page.locator('main h1').first().waitFor({ state: 'attached' });
    await page.waitForLoadState('networkidle');
    expect(await page.evaluate(cutTexts), path).toEqual([]);
  }
});

test('with the largest text, the day on the rail covers no word of a lesson', async () => {
  const page = await openApp({ data: 'full', css, path: '/planen' });
  const text = page.locator('.agenda-lesson > :last-child').first();
  const thumb = await page.locator('.day-rail-thumb').boundingBox();
  expect(await rightEdge(text)).toBeLessThanOrEqual(thumb?.x ?? 0);
});

test('with the largest text, a pupil can go on from a week across two months', async () => {
  const page = await openApp({ data: 'full', css, path: NO_APP });
  await page.clock.setSystemTime(new Date(2026, 11, 29, 9));
  await page.goto('/planen');
  await page.getByRole('button', { name: /^Stundenplan/ }).click();
  expect(await rightEdge(page.getByTitle('Nächste Woche'))).toBeLessThan(WIDTH);
});

test('with the largest text, the settings of the Abitur stay in the window, below the course table', async () => {
  const page = await openApp({ data: fullUpperSchool(now()), css, path: '/noten?view=overview' });
  expect(await rightEdge(page.getByTitle('Abitur-Einstellungen'))).toBeLessThan(WIDTH);
});

test('with the largest text, a pupil can read the running lesson and the own friend code, and set reminders', async () => {
  const { page } = await openSignedIn({ data: pupilRecords(17, {}), css });
  await page.clock.setSystemTime(new Date(2027, 0, 13, 9));
  await page.goto('/');
  const lesson = page.getByRole('button', { name: /^GERADE JETZT/ }).locator('strong');
  expect(await lesson.evaluate((name) => name.scrollHeight - name.clientHeight)).toBeLessThan(2);

  await page.goto('/einstellungen?section=friends');
  const code = await page.getByText(/^[A-Z0-9]{6}$/).boundingBox();
  const copy = await page.getByTitle('Code kopieren').boundingBox();
  expect(code && code.y + code.height).toBeLessThanOrEqual(copy?.y ?? 0);

  await page.goto('/einstellungen?section=notifications');
  // The second button sets how many days before a test the reminder comes.
  expect(await rightEdge(page.getByTitle('Mehr').nth(1))).toBeLessThan(WIDTH);
});

function rightEdge(element: Locator): Promise<number> {
  return element.evaluate((box) => box.getBoundingClientRect().right);
}

/** Runs in the page; returns the texts that are wider than a box that cuts them, or the window. */
function cutTexts(): string[] {
  const texts = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT);
  const cut: string[] = [];
  while (texts.nextNode()) {
    const { parentElement, textContent } = texts.currentNode;
    const range = document.createRange();
    range.selectNodeContents(texts.currentNode);
    const { left, right, width } = range.getBoundingClientRect();
    // The neighbouring pages of the carousel are beside the window.
    const isInWindow = width > 0 && right > 0 && left < innerWidth;
    if (!isInWindow || !parentElement?.checkVisibility({ visibilityProperty: true })) continue;

    let limit = innerWidth;
    for (let box: Element | null = parentElement; box; box = box.parentElement) {
      const { overflowX } = getComputedStyle(box);
      const { right: edge, width: boxWidth } = box.getBoundingClientRect();
      const isForScreenReaders = boxWidth <= 2;
      const scrolls = /auto|scroll/.test(overflowX) && box.scrollWidth > box.clientWidth + 1;
      if (isForScreenReaders || scrolls) {
        limit = Number.POSITIVE_INFINITY;
        break;
      }
      if (overflowX !== 'visible') limit = Math.min(limit, edge);
    }
    if (right > limit + 1) cut.push(textContent ?? '');
  }
  return cut;
}
