import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { NO_APP, openSignedIn } from '#/testing/account.ts';
import { openApp } from '#/testing/browser.ts';
import { addSchool, enrol } from '#/testing/schoolClass.ts';
import { pupilRecords } from '#/testing/signedInPupil.ts';
import { doubleTap } from '#/testing/standingTargets.ts';

const panel = (page: Page) => page.getByRole('region', { name: 'pultino KI Chat' });
const input = (page: Page) => page.getByRole('textbox', { name: /^Schnell anlegen|^Frage an/ });
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

async function say(page: Page, text: string): Promise<void> {
  await page.locator('#splash').waitFor({ state: 'detached' });
  await input(page).fill(text);
  await input(page).press('Enter');
}

test('a question in the bar opens the chat, a tap on an example types its beginning, and Back keeps the unsent text', async () => {
  const page = await openApp({ data: 'full' });
  await say(page, 'Was kannst du?');
  await page.getByTitle('Anfangen: Wer ist mein Mathelehrer?').tap();
  await page.keyboard.type('Mathelehrer?');
  expect(await input(page).inputValue()).toBe('Wer ist mein Mathelehrer?');
  await page.keyboard.press('Enter');
  await page.getByRole('region', { name: 'Infos zu Mathematik' }).waitFor();

  await input(page).fill('Und wer ist');
  await page.goBack();
  await panel(page).waitFor({ state: 'hidden' });
  await button(page, 'pultino KI Chat öffnen').tap();
  await panel(page).waitFor();
  expect(await input(page).inputValue()).toBe('Und wer ist');
  expect(new URL(page.url()).pathname).toBe('/');
  await page.getByTitle('Mathematik öffnen').tap();
  await page.waitForURL(/\/noten\/./);
});

test('the second tap of a double tap neither undoes nor shares an entry', async () => {
  const page = await openApp({ path: NO_APP });
  await enrol(page, { name: 'Anna', school: await addSchool(page) });
  await button(page, 'pultino KI Chat öffnen').tap();
  await say(page, 'Trag Mathe S. 204 für Freitag ein');
  await doubleTap(button(page, 'Nicht teilen'));
  await doubleTap(button(page, 'Eintragen'));
  await button(page, 'Mit 9b teilen').tap();
  await doubleTap(button(page, 'Nicht teilen'));
  await button(page, 'Mit 9b teilen').tap();
  await button(page, 'Nicht teilen').waitFor();
});

test('a deck that the AI proposed and filled can still be undone after the pupil has opened it', async () => {
  const data = pupilRecords(17, { aiConsentAccepted: true });
  const { page } = await openSignedIn({ viewport: 'desktop', data });
  const query = { intent: 'create_deck', subjects: ['Englisch'], title: 'Unit 3' };
  await page.request.post('/dev/answers', {
    data: { target: 'functions/ai-assistant', json: { query } },
  });
  await button(page, 'pultino KI Chat öffnen').click();
  await say(page, 'Leg einen Kasten für Englisch Unit 3 an');
  await button(page, 'Mit KI füllen').click();
  await button(page, 'Kasten öffnen').click();
  await page.getByRole('heading', { name: 'Unit 3' }).waitFor();

  await page.goBack();
  await button(page, 'pultino KI Chat öffnen').click();
  await button(page, 'Rückgängig').click();
  await panel(page).getByText('Rückgängig gemacht').waitFor();
});

test('homework that the chat read in a photo can be corrected and saved on a small phone', async () => {
  const data = pupilRecords(17, { aiConsentAccepted: true });
  const { page } = await openSignedIn({ data });
  await page.setViewportSize({ width: 360, height: 740 });
  const title = 'Vokabeln Unit 3 auf Seite 120 bis 124 ins Heft schreiben';
  const tasks = [{ title, subjectName: 'Englisch' }];
  await page.request.post('/dev/answers', {
    data: { target: 'functions/ai-homework', json: { tasks } },
  });
  await button(page, 'pultino KI Chat öffnen').tap();
  await panel(page).waitFor();
  const buffer = await page.screenshot();
  await page
    .locator('.capture-bar input[type=file]')
    .setInputFiles({ name: 'heft.png', mimeType: 'image/png', buffer });
  await button(page, 'heft.png entfernen').waitFor();
  await input(page).press('Enter');
  await button(page, 'Aufgaben').tap();

  const field = page.getByRole('textbox', { name: 'Titel' });
  expect(await field.inputValue()).toBe(title);
  const hidden = await field.evaluate((box) => box.scrollHeight - box.clientHeight);
  expect(hidden).toBeLessThanOrEqual(0);
  await field.fill('Vokabeln Unit 4');
  await button(page, '1 Aufgabe eintragen').tap();
  await page.getByText('1 Aufgabe eingetragen').waitFor();
});

test('a pupil whose parents have not agreed to the AI is told so, and still gets answers about the timetable', async () => {
  const data = pupilRecords(14, { aiConsentAccepted: true });
  const { page } = await openSignedIn({ data });
  await say(page, 'Was ist Photosynthese?');
  await page.getByRole('dialog', { name: 'Zustimmung deiner Eltern' }).waitFor();
  await button(page, 'Schließen').tap();
  await page.getByText(/der müssen deine Eltern erst noch zustimmen/).waitFor();
  await say(page, 'Wann hab ich am Montag aus?');
  await page.getByText(/hast du .* Unterricht|sind Ferien/).waitFor();
});
