import { expect, test } from 'vitest';
import { openApp } from '#/testing/browser.ts';

test('on a phone with the largest text, every word of the main pages can be read', async () => {
  const page = await openApp({ data: 'full', css: ':root { --system-scale: 2 }' });
  for (const path of ['/', '/planen', '/noten', '/lernen', '/einstellungen?section=subjects']) {
    await page.goto(path);
    await page.locator('main h1').first().waitFor({ state: 'attached' });
    await page.waitForLoadState('networkidle');
    expect(await page.evaluate(cutTexts), path).toEqual([]);
  }
});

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
