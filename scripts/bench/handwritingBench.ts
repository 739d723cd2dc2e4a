import type { Browser } from 'playwright-core';
import { pupilRecords } from '#/testing/signedInPupil.ts';
import { signUpLater } from '#/testing/wayIn.ts';
import { openAppPage } from '../appPage.ts';
import { SLOWED, slowDown } from './figures.ts';
import { servedApp } from './serving.ts';

const MOVES = 2000;
const ROUNDS = 10;

/** How long the page takes for a movement of the pen, on an empty and on a full sheet. */
export async function benchHandwriting(browser: Browser): Promise<void> {
  await using app = await servedApp();
  const page = await openAppPage(browser, app.url, {
    path: '/einstellungen?section=data',
    viewport: 'desktop',
    data: pupilRecords(17, { aiConsentAccepted: true }),
  });
  await signUpLater(page);
  await page.goto('/');
  await page.getByRole('button', { name: 'Kritzeln' }).click();
  await page.locator('.scribble-paper canvas').hover();
  await page.mouse.down();

  await slowDown(page);
  const rounds: string[] = [];
  for (let round = 0; round < ROUNDS; round += 1) rounds.push(await page.evaluate(movePen, MOVES));
  await page.context().close();

  console.log(
    `A move of the pen (${SLOWED}, without painting): on an empty sheet ${rounds[0]}, after ${MOVES * (ROUNDS - 1)} points ${rounds.at(-1)}. Goal: one segment.`,
  );
}

function movePen(moves: number): string {
  const { prototype } = CanvasRenderingContext2D;
  const { lineTo } = prototype;
  let segments = 0;
  prototype.lineTo = function (x, y) {
    segments += 1;
    lineTo.call(this, x, y);
  };

  const start = performance.now();
  for (let move = 0; move < moves; move += 1) {
    const position = { clientX: 200 + (move % 900), clientY: 400 + 100 * Math.sin(move / 9) };
    dispatchEvent(new PointerEvent('pointermove', { pointerId: 1, ...position }));
  }
  const duration = performance.now() - start;
  prototype.lineTo = lineTo;
  return `${(duration / moves).toFixed(2)} ms and ${segments / moves} segment`;
}
