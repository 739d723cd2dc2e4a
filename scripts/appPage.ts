import type { Browser, BrowserContext, BrowserContextOptions, Page } from 'playwright-core';
import { db } from '../src/data/clients/database.ts';
import {
  type SampleName,
  type SampleRecords,
  sampleRecords,
} from '../src/testing/sampleRecords.ts';
import { clockShiftMs, shiftClock } from '../src/testing/testClock.ts';

// The sample records are made in this process, and must use the time zone of the page.
process.env.TZ = 'Europe/Berlin';

export const VIEWPORTS = {
  phone: { width: 390, height: 844 },
  desktop: { width: 1440, height: 900 },
};

/**
 * Functions that the oldest supported Safari lacks. They are deleted, so that tests fail if a page
 * calls one. Only `Map.groupBy` may be called: the app adds it where it is missing. `URL.parse` is
 * not in the list, because Playwright's imitated web sockets need it.
 */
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
];

export interface AppPageOptions
  extends Pick<BrowserContextOptions, 'reducedMotion' | 'serviceWorkers'> {
  /** The path with which the page starts. */
  path?: string;
  viewport?: keyof typeof VIEWPORTS;
  dark?: boolean;
  /** Styles that are added to those of each page. */
  css?: string;
  /** The records on the device before the page starts; by default none, as for a new visitor. */
  data?: SampleName | SampleRecords | 'demo';
}

/** Opens the app in a new browser profile, which contains only the given data. */
export async function openAppPage(
  browser: Browser,
  url: string,
  {
    path = '/',
    viewport = 'phone',
    dark = false,
    css,
    data,
    ...contextOptions
  }: AppPageOptions = {},
): Promise<Page> {
  const isPhone = viewport === 'phone';
  const context = await browser.newContext({
    ...contextOptions,
    baseURL: url,
    viewport: VIEWPORTS[viewport],
    deviceScaleFactor: isPhone ? 2 : 1,
    isMobile: isPhone,
    hasTouch: isPhone,
    colorScheme: dark ? 'dark' : 'light',
    locale: 'de-DE',
    timezoneId: 'Europe/Berlin',
  });
  // Generous: on a busy machine, loading three landing pages at once took more than 20 s.
  context.setDefaultTimeout(60_000);
  await context.addInitScript({ content: NEW_FUNCTIONS.map((name) => `delete ${name};`).join('') });
  if (clockShiftMs !== 0) await context.addInitScript(shiftClock, clockShiftMs);
  if (css) await context.addInitScript(addStyles, css);
  if (data === 'demo') await startDemo(context);
  else if (data) {
    const records = typeof data === 'string' ? sampleRecords(data, Date.now()) : data;
    await fillDevice(context, records);
  }

  const page = await context.newPage();
  await page.goto(path);
  return page;
}

/** Runs in the page; it can use nothing from outside. */
function addStyles(css: string): void {
  const sheet = new CSSStyleSheet();
  sheet.replaceSync(css);
  document.adoptedStyleSheets = [sheet];
}

async function startDemo(context: BrowserContext): Promise<void> {
  const page = await context.newPage();
  await page.goto('/demo');
  await page.waitForURL('/');
  await page.close();
}

/** Stores the records as the app would, before the app is opened. */
async function fillDevice(context: BrowserContext, records: SampleRecords): Promise<void> {
  const page = await context.newPage();
  // This file has the app's origin, and so its database, but does not start the app.
  await page.goto('/robots.txt');
  const tables = db.tables.map(({ name, schema }) => ({
    name,
    keyPath: schema.primKey.keyPath,
    indexes: schema.indexes.map(({ name, keyPath }) => ({ name, keyPath })),
  }));
  // Version 1 of a Dexie database is version 10 for the browser.
  await page.evaluate(makeDatabase, { name: db.name, version: 10 * db.verno, tables, records });
  await page.close();
}

interface DeviceContent {
  name: string;
  version: number;
  tables: { name: string; keyPath: KeyPath; indexes: { name: string; keyPath: KeyPath }[] }[];
  records: SampleRecords;
}

type KeyPath = string | string[] | null | undefined;

/** Runs in the page; it can use nothing from outside. */
function makeDatabase({ name, version, tables, records }: DeviceContent): Promise<void> {
  // Without this entry, the page would open the landing page for new visitors, not the app.
  window.localStorage.setItem('merkheft:first_use_at', String(Date.now()));

  return new Promise((done, fail) => {
    const opening = indexedDB.open(name, version);
    opening.onupgradeneeded = () => {
      for (const table of tables) {
        const store = opening.result.createObjectStore(table.name, { keyPath: table.keyPath });
        for (const index of table.indexes) store.createIndex(index.name, index.keyPath ?? '');
        for (const record of records[table.name] ?? []) store.put(record);
      }
    };
    opening.onerror = () => fail(opening.error);
    opening.onsuccess = () => done(opening.result.close());
  });
}
