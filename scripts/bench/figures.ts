import type { Page } from 'playwright-core';

const CPU_SLOWDOWN = 4;
const FRAME_ROUNDS = 5;

/** The note beside a figure that was measured on a slowed-down page. */
export const SLOWED = `processor ${CPU_SLOWDOWN} times slower`;

/** Makes the page as slow as a phone of some years ago. */
export async function slowDown(page: Page): Promise<void> {
  const devtools = await page.context().newCDPSession(page);
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: CPU_SLOWDOWN });
}

/** How long the work takes, in milliseconds. */
export async function time(work: () => Promise<unknown>): Promise<number> {
  const start = performance.now();
  await work();
  return performance.now() - start;
}

/** The frame rate while the action runs, as the median of several rounds. */
export async function framesPerSecond(page: Page, action: () => Promise<void>): Promise<number> {
  const counter = await page.evaluateHandle(() => {
    const state = { frames: 0, isOver: false };
    const count = () => {
      state.frames += 1;
      if (!state.isOver) requestAnimationFrame(count);
    };
    count();
    return state;
  });
  const read = () => counter.evaluate(({ frames }) => ({ frames, time: performance.now() }));

  const rates: number[] = [];
  for (let round = 0; round < FRAME_ROUNDS; round += 1) {
    const before = await read();
    await action();
    const after = await read();
    rates.push((1000 * (after.frames - before.frames)) / (after.time - before.time));
  }
  await counter.evaluate((state) => Object.assign(state, { isOver: true }));
  return Math.round(median(rates));
}

export function median(values: number[]): number {
  return values.toSorted((a, b) => a - b)[Math.floor(values.length / 2)];
}

export function ms(value: number): string {
  return `${value.toFixed(value < 20 ? 1 : 0)} ms`;
}

export function ratio(value: number, floor: number): string {
  return `${(value / floor).toFixed(2)} times`;
}
