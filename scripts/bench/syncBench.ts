import type { Browser } from 'playwright-core';
import { RECORD_TABLES, type RecordTableName } from '#/data/model/recordTables.ts';
import {
  startTestBackend,
  TEST_PASSWORD,
  type TestBackend,
} from '../../backend/testing/startTestBackend.ts';
import { fullPupil } from '../fullPupil.ts';
import { ms, ratio } from './figures.ts';
import { servedPages } from './serving.ts';
import type { BurstCost } from './syncPage.ts';

const EMAIL = 'mia@schule.example';
const ROWS_PER_REQUEST = 1000;

/** How fast a new device downloads a full planner, and how much work many changes at once cause. */
export async function benchSync(browser: Browser): Promise<void> {
  const backend = await startTestBackend();
  await fillAccount(backend);
  await using pages = await servedPages(['sync.html'], {
    'import.meta.env.VITE_BACKEND_URL': JSON.stringify(backend.url),
    'import.meta.env.VITE_BACKEND_KEY': JSON.stringify(backend.anonKey),
  });
  const context = await browser.newContext({ locale: 'de-DE', timezoneId: 'Europe/Berlin' });
  const page = await context.newPage();
  await page.goto(`${pages.url}/sync.html`);
  await page.waitForFunction(() => 'measurePull' in globalThis);

  const { bareDownload, bareWrites, firstPull, longestPause } = await page.evaluate(
    ([email, password]) => globalThis.measurePull(email, password),
    [EMAIL, TEST_PASSWORD],
  );
  console.log(
    `First pull on a new device: ${ms(firstPull)}, ${ratio(firstPull, bareDownload + bareWrites)} the bare download (${ms(bareDownload)}) and the bare writes (${ms(bareWrites)}) together. Goal: at most 1.2 times.`,
  );
  console.log(
    `Longest pause while everything arrives, 10,000 cards among it: ${ms(longestPause)}. Goal: under 50 ms.`,
  );
  const { deck, timetable } = await page.evaluate(() => globalThis.measureBursts());
  printBurst('Import of a deck', deck);
  printBurst('Copy of a timetable', timetable);

  await context.close();
  await backend.close();
}

function printBurst(name: string, { records, requests, echoWrites, echoRenders }: BurstCost): void {
  console.log(
    `${name}: ${records} records in ${requests} requests; their echo cost ${echoWrites} writes and ${echoRenders} renders. Goal: few requests, and no work for the echo.`,
  );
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
