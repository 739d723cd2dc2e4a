import type { Page, WebSocketRoute } from 'playwright-core';
import { expect, test, vi } from 'vitest';
import { openSignedIn } from '#/testing/account.ts';
import { exportBackup, restoreBackup } from '#/testing/backup.ts';
import { openApp } from '#/testing/browser.ts';
import {
  answerSetup,
  finishSetup,
  openSection,
  openTab,
  plannerOf,
  press,
  signIn,
  signUpLater,
  startWithoutAccount,
} from '#/testing/wayIn.ts';

const DATA_SECTION = { path: '/einstellungen?section=data', data: 'empty' } as const;
const REPLACED = 'Die Cloud ist ersetzt';

test('sign-up keeps the planner, a backup brings it back after a wipe, and a deleted account cannot sign in', async () => {
  const phone = await openApp();
  await startWithoutAccount(phone);
  await answerSetup(phone, ['Deutsch', 'Mathematik']);
  await finishSetup(phone);
  await openSubject(phone, 'Mathematik');
  await enterGrade(phone, '2', 'Bruchterme');
  await enterGrade(phone, '3', 'Wurzeln');

  await openSection(phone, 'Profil');
  const email = await signUpLater(phone);
  const laptop = await openApp({ viewport: 'desktop' });
  await signIn(laptop, email);
  await expectLenasPlanner(laptop);
  await laptop.close();

  await openSection(phone, 'Daten');
  const backup = await exportBackup(phone);
  expect(backup.name).toMatch(/^merkheft-\d{4}-\d\d-\d\d\.json$/);
  await wipeCloud(phone);
  await press(phone, 'Zurücksetzen');
  await press(phone, 'Alles löschen');
  // Now neither the device nor the account contains Lena's planner.
  await signIn(phone, email);
  await answerSetup(phone, ['Latein']);
  await finishSetup(phone);

  await openSection(phone, 'Daten');
  await restoreBackup(phone, backup.text);
  await phone.getByText('Import erfolgreich: 1 Schuljahr · 2 Fächer · 2 Noten').waitFor();
  await phone.getByText(REPLACED).waitFor();
  await expectLenasPlanner(phone);
  const tablet = await openApp();
  await signIn(tablet, email);
  await expectLenasPlanner(tablet);
  await tablet.close();

  await openSection(phone, 'Daten');
  await press(phone, 'Konto löschen');
  await press(phone, 'Konto endgültig löschen');
  await phone.getByRole('button', { name: 'Demo ausprobieren' }).first().waitFor();
  await signIn(phone, email);
  await phone.getByText('E-Mail oder Passwort ist falsch.').waitFor();
}, 300_000);

test('several pupils can import the same file, and each can load it on a second device', async () => {
  const id = crypto.randomUUID();
  const backup = JSON.stringify({
    subjects: [{ id, name: 'Astronomie' }],
    // The title ends in half of a surrogate pair, which Postgres cannot store.
    grades: [{ subjectId: id, value: 2, title: 'Sternbilder \ud83d' }],
  });
  for (const pupil of ['the owner', 'her friend', 'one who signs up later']) {
    const { page, email: early } =
      pupil === 'one who signs up later'
        ? { page: await openApp(DATA_SECTION), email: null }
        : await openSignedIn(DATA_SECTION);
    await restoreBackup(page, backup);
    await page.getByText(early ? REPLACED : 'Import erfolgreich').waitFor();
    const email = early ?? (await signUpLater(page));
    await page.close();

    const { page: other } = await openSignedIn({ email });
    await openSubject(other, 'Astronomie');
    await other.getByText('Sternbilder').first().waitFor();
    await other.close();
  }
}, 300_000);

test('a device that is reset stays empty, and the account keeps the planner', async () => {
  const { page, email } = await openSignedIn(DATA_SECTION);
  await press(page, 'Zurücksetzen');
  await press(page, 'Abmelden und löschen');
  await page.getByRole('button', { name: 'Demo ausprobieren' }).first().waitFor();
  await signIn(page, email);
  await plannerOf(page).waitFor();
});

test('without a network, every action says what did not work', async () => {
  const { page } = await openSignedIn(DATA_SECTION);
  await page.context().route(/\/(rest|functions)\/v1\//, (request) => request.abort());

  await restoreBackup(page, '{ "subjects": [{ "name": "Physik" }] }');
  await page.getByText(/1 Fach .*Die Cloud wurde nicht ersetzt/s).waitFor();
  await press(page, 'Schule');
  await press(page, 'Laden');
  await page.getByText(/Demodaten geladen.*Die Cloud wurde nicht ersetzt/s).waitFor();

  await press(page, '+ Manuelle Aktionen anzeigen');
  await press(page, 'Herunterladen');
  await page.getByText('Laden hat nicht geklappt').waitFor();

  await press(page, 'Cloud leeren');
  await page.getByPlaceholder('LÖSCHEN').fill('LÖSCHEN');
  await press(page, 'Endgültig löschen');
  await page.getByText('Die Cloud ließ sich nicht leeren').waitFor();
  await press(page, 'Abbrechen');

  await press(page, 'Konto löschen');
  await page.getByRole('button', { name: /^Noch \d s …$/, disabled: true }).waitFor();
  await press(page, 'Konto endgültig löschen');
  await page.getByText('Das Konto konnte nicht gelöscht werden').waitFor();
  await page.getByRole('button', { name: 'Konto endgültig löschen', disabled: false }).waitFor();
});

test('data imported without a network is sent to the account when the network is back', async () => {
  const { page } = await openSignedIn(DATA_SECTION);
  const channels: WebSocketRoute[] = [];
  await page.routeWebSocket(/realtime/, (channel) => {
    channel.connectToServer();
    channels.push(channel);
  });
  await page.reload();
  await page.getByText('Abgleich aktiv').waitFor();
  const channel = await vi.waitUntil(() => channels[0], 60_000);
  await page.context().route(/\/rest\/v1\//, (request) => request.abort());
  await restoreBackup(page, '{ "subjects": [{ "name": "Physik" }] }');
  await page.getByText(/Die Cloud wurde nicht ersetzt/).waitFor();

  const sent = page.waitForResponse(
    (answer) => answer.ok() && Boolean(answer.request().postData()?.includes('Physik')),
  );
  await page.context().unrouteAll();
  await channel.close();
  await sent;
});

async function openSubject(page: Page, name: string): Promise<void> {
  await openTab(page, 'Noten');
  await page.locator('.subject-row').getByText(name).click();
}

async function enterGrade(page: Page, value: string, title: string): Promise<void> {
  await press(page, 'Note');
  await page.locator('.mark-pad-marks').getByText(value).click();
  await page.getByLabel('Titel (optional)').fill(title);
  await press(page, 'Speichern');
  await page.getByRole('dialog').waitFor({ state: 'detached' });
}

async function expectLenasPlanner(page: Page): Promise<void> {
  await openSubject(page, 'Mathematik');
  await page.getByText('Bruchterme').first().waitFor();
  await page.getByText('Wurzeln').first().waitFor();
  await page.getByText('2,50').filter({ visible: true }).first().waitFor();
  expect(await page.locator('.subject-row .title').allTextContents()).toEqual([
    'Deutsch',
    'Mathematik',
  ]);

  await openSection(page, 'Profil');
  const fields = ['Name', 'Klasse / Klassenstufe', 'Schulart', 'Bundesland'];
  const values = fields.map((label) => page.getByLabel(label, { exact: true }).inputValue());
  expect(await Promise.all(values)).toEqual(['Lena', '9', 'G', 'DE-BY']);
}

async function wipeCloud(page: Page): Promise<void> {
  await press(page, '+ Manuelle Aktionen anzeigen');
  await press(page, 'Cloud leeren');
  await page.getByPlaceholder('LÖSCHEN').fill('löschen');
  await page.getByRole('button', { name: 'Endgültig löschen', disabled: true }).waitFor();
  await page.getByPlaceholder('LÖSCHEN').fill(' LÖSCHEN ');
  await press(page, 'Endgültig löschen');
  await page.getByText('Foto-Dateien gelöscht. Du wurdest abgemeldet.').waitFor();
  await page.getByRole('dialog').getByText('Schließen').click();
}
