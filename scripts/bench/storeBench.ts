import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Browser } from 'playwright-core';
import { build, preview } from 'vite';

/** How fast the store is with everything that a pupil enters in eight years. */
export async function benchStore(browser: Browser): Promise<void> {
  const outDir = await mkdtemp(join(tmpdir(), 'pultino-store-bench-'));
  await build({
    configFile: false,
    root: 'scripts/bench',
    logLevel: 'warn',
    build: { outDir, emptyOutDir: true, rollupOptions: { input: 'scripts/bench/store.html' } },
  });
  const server = await preview({
    configFile: false,
    logLevel: 'warn',
    build: { outDir },
    preview: { host: '127.0.0.1', port: 0 },
  });
  const context = await browser.newContext({ locale: 'de-DE', timezoneId: 'Europe/Berlin' });
  const page = await context.newPage();
  await page.goto(`${server.resolvedUrls?.local[0]}store.html`);
  await page.waitForFunction(() => 'measureStore' in globalThis);
  const times = await page.evaluate(() => globalThis.measureStore());

  const { bareReads, load, tickTask, addGrade, replacedLists } = times;
  console.log(
    `Load of a full planner: ${ms(load)}, ${(load / bareReads).toFixed(2)} times the bare reads (${ms(bareReads)}). Goal: at most 1.5 times.`,
  );
  console.log(
    `Lists that a second load replaced without need: ${replacedLists.join(', ') || 'none'}. Goal: none.`,
  );
  console.log(
    `Until the state changes: ${ms(tickTask)} after ticking a task, ${ms(addGrade)} after adding a grade. Goal: one frame (16 ms).`,
  );

  await context.close();
  await server.close();
  await rm(outDir, { recursive: true });
}

function ms(time: number): string {
  return `${time.toFixed(1)} ms`;
}
