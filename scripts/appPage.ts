import type { Browser, BrowserContext, Page } from 'playwright-core';
import {
  type SampleName,
  type SampleRecords,
  sampleRecords,
} from '../src/testing/sampleRecords.ts';

// The records are made here for a page that lives there.
process.env.TZ = 'Europe/Berlin';

export const VIEWPORTS = {
  phone: { width: 390, height: 844 },
  desktop: { width: 1440, height: 900 },
};

/** What the oldest supported Safari lacks: a page that calls it fails its test. */
const NEW_FUNCTIONS = [
  'Map.groupBy',
  'Object.groupBy',
  'Promise.try',
  'Promise.withResolvers',
  'Iterator.prototype.map',
  'Iterator.prototype.filter',
  'Iterator.prototype.toArray',
  'Set.prototype.union',
  'Set.prototype.intersection',
  'Set.prototype.difference',
  'Set.prototype.isSubsetOf',
  'AbortSignal.any',
  'URL.canParse',
  'URL.parse',
];

export interface AppPageOptions {
  /** Where the page starts. */
  path?: string;
  viewport?: keyof typeof VIEWPORTS;
  dark?: boolean;
  /** What the device holds before the page starts; without it, a new visitor arrives. */
  data?: SampleName | SampleRecords | 'demo';
}

/** The app in a browser of its own: nothing is stored there but the given data. */
export async function openAppPage(
  browser: Browser,
  url: string,
  { path = '/', viewport = 'phone', dark = false, data }: AppPageOptions = {},
): Promise<Page> {
  const isPhone = viewport === 'phone';
  const context = await browser.newContext({
    baseURL: url,
    viewport: VIEWPORTS[viewport],
    deviceScaleFactor: isPhone ? 2 : 1,
    isMobile: isPhone,
    hasTouch: isPhone,
    colorScheme: dark ? 'dark' : 'light',
    locale: 'de-DE',
    timezoneId: 'Europe/Berlin',
    storageState: data && usedBefore(url),
  });
  await context.addInitScript({ content: NEW_FUNCTIONS.map((name) => `delete ${name};`).join('') });
  if (data === 'demo') await startDemo(context);
  else if (data) {
    const records = typeof data === 'string' ? sampleRecords(data, Date.now()) : data;
    await fillDevice(context, records);
  }

  const page = await context.newPage();
  await page.goto(path);
  return page;
}

/** Where nothing is stored, the landing page starts without the app. */
function usedBefore(origin: string) {
  const localStorage = [{ name: 'merkheft:first_use_at', value: String(Date.now()) }];
  return { cookies: [], origins: [{ origin, localStorage }] };
}

async function startDemo(context: BrowserContext): Promise<void> {
  const page = await context.newPage();
  await page.goto('/demo');
  await page.waitForURL('/');
  await page.close();
}

/** Writes the records where the app finds them, in the database that it made itself. */
async function fillDevice(context: BrowserContext, records: SampleRecords): Promise<void> {
  const page = await context.newPage();
  await page.goto('/');
  await page.evaluate(databaseMade);
  await page.evaluate(writeRecords, records);
  await page.close();
}

/** Not with `waitForFunction`, which takes any promise for a yes. */
async function databaseMade(): Promise<void> {
  const deadline = Date.now() + 60_000;
  while (!(await indexedDB.databases()).some(({ name }) => name === 'merkheft')) {
    if (Date.now() > deadline) throw new Error('The app has made no database');
    await new Promise((resolve) => setTimeout(resolve, 20));
  }
}

function writeRecords(records: SampleRecords): Promise<void> {
  return new Promise((done, fail) => {
    const opening = indexedDB.open('merkheft');
    opening.onerror = () => fail(opening.error);
    opening.onsuccess = () => {
      const writing = opening.result.transaction(Object.keys(records), 'readwrite');
      for (const [table, rows] of Object.entries(records)) {
        for (const row of rows) writing.objectStore(table).put(row);
      }
      writing.oncomplete = () => done();
      writing.onerror = () => fail(writing.error);
    };
  });
}
