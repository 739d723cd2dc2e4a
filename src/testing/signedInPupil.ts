import type { Page } from 'playwright-core';
import { now } from '#/data/base/clock.ts';
import type { AppSettings } from '#/data/model/settings.ts';
import { type SampleRecords, sampleRecords } from './sampleRecords.ts';
import { birthDateAt } from './wayIn.ts';

/** The full sample planner of a pupil of this age; `openSignedIn` gives it an account. */
export function pupilRecords(age: number, settings: Partial<AppSettings>): SampleRecords {
  const records = withOwnIds(sampleRecords('full', now()));
  return {
    ...records,
    settings: records.settings?.map((row) => ({
      ...row,
      birthDate: birthDateAt(age),
      ...settings,
    })),
  };
}

/** Runs SQL on the backend behind the page. */
export async function runSql(page: Page, query: string): Promise<Record<string, string>[]> {
  return (await page.request.post('/dev/sql', { data: { query } })).json();
}

/** The link in the first mail that the backend sent to this address. */
export async function mailedLink(page: Page, address: string): Promise<string> {
  const mails: { to: string; link: string }[] = await (
    await page.request.get('/dev/outbox')
  ).json();
  const mail = mails.find(({ to }) => to === address);
  if (!mail) throw new Error(`No mail to ${address}`);
  return mail.link;
}

/** Simulates that the pupil comes back from another app. */
export async function returnToPage(page: Page): Promise<void> {
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
}

/** New ids for all records but the settings: two accounts cannot both store the sample ids. */
function withOwnIds(records: SampleRecords): SampleRecords {
  const rows = Object.values<{ id: string }[]>({ ...records, settings: [] }).flat();
  const ids = new Set(rows.map(({ id }) => id));
  const suffix = crypto.randomUUID();
  return JSON.parse(JSON.stringify(records), (_key, value) =>
    ids.has(value) ? `${value}-${suffix}` : value,
  );
}
