import type { Page } from 'playwright-core';
import { test } from 'vitest';
import { openSignedIn, setupAt } from '#/testing/account.ts';
import { finishSetup, plannerOf, press } from '#/testing/wayIn.ts';

test('browsers and tabs of one account show each other’s changes, also after one was offline', async () => {
  const { page: laptop, email } = await openSignedIn({
    viewport: 'desktop',
    setup: setupAt('done', ['Latein']),
  });
  await finishSetup(laptop);
  const { page: phone } = await openSignedIn({ email });
  await plannerOf(phone).waitFor();
  await Promise.all([laptop, phone].map(openSubjectLive));

  await addGrade(laptop, 'Vokabeltest');
  await gradeOn(phone, 'Vokabeltest').waitFor();
  await addGrade(phone, 'Übersetzung');
  await gradeOn(laptop, 'Übersetzung').waitFor();
  await deleteGrade(phone, 'Vokabeltest');
  await gradeOn(laptop, 'Vokabeltest').waitFor({ state: 'detached' });

  await phone.context().setOffline(true);
  await addGrade(phone, 'Referat im Zug');
  await deleteGrade(laptop, 'Übersetzung');
  await phone.context().setOffline(false);
  await gradeOn(laptop, 'Referat im Zug').waitFor();
  await gradeOn(phone, 'Übersetzung').waitFor({ state: 'detached' });

  // A second tab shares the database, but has a state of its own.
  const tab = await laptop.context().newPage();
  await openSubjectLive(tab);
  await addGrade(laptop, 'Grammatik');
  await gradeOn(tab, 'Grammatik').waitFor();
});

/** Waits for the live channel: once it is connected, the app requests `friend_overview`. */
async function openSubjectLive(page: Page): Promise<void> {
  const connected = page.waitForResponse('**/friend_overview');
  await page.goto('/noten');
  await connected;
  await page.locator('.subject-row').filter({ hasText: 'Latein' }).click();
}

async function addGrade(page: Page, title: string): Promise<void> {
  await press(page, 'Note');
  await page.getByLabel('Titel (optional)').fill(title);
  await press(page, 'Speichern');
  await page.getByRole('dialog').waitFor({ state: 'detached' });
}

async function deleteGrade(page: Page, title: string): Promise<void> {
  await gradeOn(page, title).click();
  await press(page, 'Note löschen');
  await press(page, 'Löschen');
  await page.getByRole('dialog').waitFor({ state: 'detached' });
}

function gradeOn(page: Page, title: string) {
  return page.getByRole('button', { name: new RegExp(title) });
}
