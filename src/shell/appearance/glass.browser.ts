/*
 * Checks in a browser page how the stylesheet turns data attributes of the root element into the
 * opacity and blur of cards and bars. The cases share one page, so `readGlass` puts the root
 * element into a known state before it measures.
 */
import { expect, test } from 'vitest';
import { openStyledPage } from '#/testing/browser.ts';

const CUSTOM = { cardAlpha: 'custom' };

const CASES: [switches: Record<string, string>, cardOpacity: number, isBlurred: boolean][] = [
  [{}, 0.65, true],
  [{ mode: 'dark' }, 0.72, true],
  [{ glass: 'off' }, 0.95, false],
  [{ glass: 'off', mode: 'dark' }, 1, false],
  [{ solid: 'on' }, 1, false],
  [{ platform: 'android', mode: 'dark' }, 0.86, true],
  [{ platform: 'android', glass: 'off' }, 0.95, false],
  [{ ...CUSTOM, platform: 'android' }, 0.4, true],
  [CUSTOM, 0.4, true],
  [{ ...CUSTOM, solid: 'on' }, 0.4, false],
  [{ ...CUSTOM, glass: 'off', mode: 'dark' }, 0.4, false],
];

test('attributes of the root element decide how transparent cards and bars are', async () => {
  const page = await openStyledPage();
  for (const [switches, cardOpacity, isBlurred] of CASES) {
    expect(await page.evaluate(readGlass, switches), JSON.stringify(switches)).toEqual({
      cardOpacity,
      isCardBlurred: isBlurred,
      isBarBlurred: isBlurred,
    });
  }
});

/** Runs in the page, so it cannot use this file's code. */
function readGlass(switches: Record<string, string>) {
  const root = document.documentElement;
  // Attributes left by the case before would otherwise count in this one too.
  for (const name of Object.keys(root.dataset)) delete root.dataset[name];
  Object.assign(root.dataset, switches);
  // Set in every case, though only the `CUSTOM` cases expect 0.4: without that attribute the value
  // must have no effect.
  root.style.setProperty('--card-alpha', '0.4');

  const [card, bar] = ['card', 'glass-bar'].map((className) => {
    const probe = Object.assign(document.createElement('i'), { className });
    return getComputedStyle(document.body.appendChild(probe));
  });
  // A computed colour without transparency has only three numbers, so a missing fourth one means
  // an opacity of 1.
  return {
    cardOpacity: Number(card.backgroundColor.match(/[\d.]+/g)?.[3] ?? 1),
    isCardBlurred: card.backdropFilter !== 'none',
    isBarBlurred: bar.backdropFilter !== 'none',
  };
}
