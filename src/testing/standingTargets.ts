import type { Locator, Page } from 'playwright-core';

type Press = (this: Locator, ...options: unknown[]) => Promise<void>;

/**
 * Makes clicks, taps and hovering wait until the splash is gone and their target has stopped moving.
 * Otherwise Playwright would scroll and try again, which could swipe the app to its next page.
 */
export function pressStandingTargets(page: Page): void {
  const locators: Record<'click' | 'tap' | 'hover', Press> = Object.getPrototypeOf(
    page.locator('html'),
  );
  for (const action of ['click', 'tap', 'hover'] as const) {
    const press = locators[action];
    if (press.name === 'pressStanding') continue;
    locators[action] = async function pressStanding(...options) {
      await this.page().locator('#splash').waitFor({ state: 'hidden' });
      // If the target is replaced meanwhile, the press itself finds the new one.
      const target = await this.elementHandle();
      await target?.waitForElementState('stable', { timeout: 2000 }).catch(() => {});
      await target?.evaluate(untilItTakesTaps).catch(() => {});
      await target?.dispose();
      return press.apply(this, options);
    };
  }
}

/** Taps twice at the same point, whatever the first tap has put there. */
export async function doubleTap(target: Locator): Promise<void> {
  await target.tap({ trial: true });
  const { x, y, width, height } = (await target.boundingBox()) as DOMRect;
  const page = target.page();
  await page.touchscreen.tap(x + width / 2, y + height / 2);
  await page.waitForTimeout(200);
  await page.touchscreen.tap(x + width / 2, y + height / 2);
}

/** Waits until the target accepts taps: a list ignores them just after its rows have moved. */
function untilItTakesTaps(target: SVGElement | HTMLElement): Promise<void> {
  const end = performance.now() + 2000;
  return new Promise((done) => {
    (function look() {
      const isIgnored = getComputedStyle(target).pointerEvents === 'none';
      if (isIgnored && performance.now() < end) requestAnimationFrame(look);
      else done();
    })();
  });
}
