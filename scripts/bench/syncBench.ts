import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Browser } from 'playwright-core';
import { build, preview } from 'vite';
import { RECORD_TABLES, type RecordTableName } from '#/data/recordTables.ts';
import {
  startTestBackend,
  TEST_PASSWORD,
  type TestBackend,
} from '../../backend/testing/startTestBackend.ts';
import { fullPupil } from '../fullPupil.ts';

const EMAIL = 'mia@schule.example';
const ROWS_PER_REQUEST = 1000;

/** How a new device gets a full planner from the account. */
export async function benchSync(browser: Browser): Promise<void> {
  const backend = await startTestBackend();
  await fillAccount(backend);
  const outDir = await mkdtemp(join(tmpdir(), 'pultino-sync-bench-'));
  await build({
    configFile: false,
    root: 'scripts/bench',
    logLevel: 'warn',
    define: {
      'import.meta.env.VITE_BACKEND_URL': JSON.stringify(backend.url),
      'import.meta.env.VITE_BACKEND_KEY': JSON.stringify(backend.anonKey),
    },
    build: { outDir, emptyOutDir: true, rollupOptions: { input: 'scripts/bench/sync.html' } },
  });
  const server = await preview({
    configFile: false,
    logLevel: 'warn',
    build: { outDir },
    preview: { host: '127.0.0.1', port: 0 },
  });
  const context = await browser.newContext({ locale: 'de-DE', timezoneId: 'Europe/Berlin' });
  const page = await context.newPage();
  await page.goto(`${server.resolvedUrls?.local[0]}sync.html`);
  await page.waitForFunction(() => 'measureSync' in globalThis);
  const { bareDownload, firstPull, longestPause } = await page.evaluate(
    ([email, password]) => globalThis.measureSync(email, password),
    [EMAIL, TEST_PASSWORD],
  );

  console.log(
    `First pull on a new device: ${ms(firstPull)}, ${(firstPull / bareDownload).toFixed(2)} times the bare download (${ms(bareDownload)}). Goal: at most 2 times.`,
  );
  console.log(
    `Longest pause while everything arrives, 10,000 cards among it: ${ms(longestPause)}. Goal: under 50 ms.`,
  );

  await context.close();
  await server.close();
  await backend.close();
  await rm(outDir, { recursive: true });
}

async function fillAccount(backend: TestBackend): Promise<void> {
  const { id, client } = await backend.signUp(EMAIL);
  const pupil = fullPupil(Date.now());
  for (const [name, records] of Object.entries(pupil)) {
    const table = RECORD_TABLES[name as RecordTableName]?.cloud;
    if (!table) continue;
    const rows = (records as { id: string }[]).map((data) => ({ id: data.id, user_id: id, data }));
    for (let start = 0; start < rows.length; start += ROWS_PER_REQUEST) {
      await client
        .from(table)
        .upsert(rows.slice(start, start + ROWS_PER_REQUEST))
        .throwOnError();
    }
  }
}

function ms(time: number): string {
  return `${Math.round(time)} ms`;
}
