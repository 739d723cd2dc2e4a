import type { Page } from 'playwright-core';
import { expect, inject, test } from 'vitest';
import { openApp } from '#/testing/browser.ts';

const PASSWORD = 'Pultino-2026!';

test('class 9 of a Gymnasium in Bavaria, without an account and with an interruption', async () => {
  const page = await openApp();
  await press(page, 'Neu registrieren');
  await press(page, 'Ohne Konto starten');
  await press(page, 'Ohne Konto weiter');
  await answerAboutYou(page);

  await page.reload();
  await press(page, 'Weiter');
  await press(page, /^Deutsch/);
  await press(page, /^Mathematik/);
  await press(page, 'Mit 2 Fächern weiter');
  await page.getByText('Gymnasium · Stufe 9').waitFor();
  await press(page, 'Los geht’s');
  await plannerOf(page).waitFor();

  await page.reload();
  await plannerOf(page).waitFor();
  await page.goto('/noten');
  await page.getByText('Mathematik').first().waitFor();
  expect(await page.evaluate(() => localStorage.getItem('onboarding_pending'))).toBeNull();
});

test('a new account gets its planner, and another device finds it', async () => {
  const email = `lena-${crypto.randomUUID()}@schule.test`;
  const page = await openApp({ viewport: 'desktop' });
  await press(page, 'Neu registrieren');
  await press(page, 'Mit E-Mail fortfahren');
  await page.getByLabel('E-Mail').fill(email);
  await page.getByLabel('Passwort').fill(PASSWORD);
  await press(page, 'Konto erstellen');
  await page.getByLabel('Vorname').fill('Lena');
  await press(page, 'Weiter');
  await answerBirthday(page);
  await press(page, 'Meine Schule fehlt – ohne Schule weiter');
  await answerSchool(page);
  await press(page, 'Weiter');
  await press(page, /^Latein/);
  await press(page, 'Mit 1 Fach weiter');
  await page.getByText(`Konto: ${email}`).waitFor();
  await press(page, 'Los geht’s');
  await plannerOf(page).waitFor();

  const other = await openApp({ path: '/login' });
  await press(other, 'Mit E-Mail fortfahren');
  await other.getByLabel('E-Mail').fill(email);
  await other.getByLabel('Passwort').fill(PASSWORD);
  await press(other, 'Anmelden');
  await plannerOf(other).waitFor();
  await other.goto('/noten');
  await other.getByText('Latein').first().waitFor();
});

test('the demo is still there after a restart', async () => {
  const page = await openApp();
  await press(page, 'Erst mal die Demo ansehen');
  await plannerOf(page).waitFor();
  await page.reload();
  await plannerOf(page).waitFor();
});

test('beside a marketing site, only who is signed in stays with the app', async () => {
  const page = await openApp();
  await page.context().route(/^https:\/\/(app\.)?pultino\.example\//, async (route) => {
    const { pathname, search } = new URL(route.request().url());
    // The local backend answers local pages only.
    const headers = { ...route.request().headers(), origin: inject('appUrl') };
    const response = await route.fetch({ url: inject('appUrl') + pathname + search, headers });
    await route.fulfill({ response });
  });

  await page.goto('https://app.pultino.example/?from=poster');
  await page.waitForURL('https://pultino.example/?from=poster');
  await press(page, 'Neu registrieren');
  await page.waitForURL('https://app.pultino.example/setup?from=poster');
  await press(page, 'Mit E-Mail fortfahren');
  await page.getByLabel('E-Mail').fill(`lena-${crypto.randomUUID()}@schule.test`);
  await page.getByLabel('Passwort').fill(PASSWORD);
  await press(page, 'Konto erstellen');
  await page.getByLabel('Vorname').waitFor();

  // As after the browser's data was cleared in part.
  await page.evaluate(() => localStorage.removeItem('onboarding_pending'));
  await page.goto('https://app.pultino.example/');
  await page.getByLabel('Vorname').waitFor();
});

async function answerAboutYou(page: Page): Promise<void> {
  await page.getByLabel('Vorname').fill('Lena');
  await press(page, 'Weiter');
  await answerBirthday(page);
  await answerSchool(page);
}

async function answerBirthday(page: Page): Promise<void> {
  await page.getByLabel('Geburtsdatum').fill('2011-03-12');
  await press(page, 'Weiter');
}

async function answerSchool(page: Page): Promise<void> {
  await page.getByLabel('Bundesland').selectOption('Bayern');
  await press(page, 'Weiter');
  await press(page, 'Gymnasium');
  await press(page, 'Stufe 9');
  await page.getByRole('heading', { name: 'Du bekommst Noten 1–6' }).waitFor();
}

function press(page: Page, name: string | RegExp): Promise<void> {
  return page.getByRole('button', { name, exact: true }).click();
}

function plannerOf(page: Page) {
  return page.getByRole('navigation', { name: 'Hauptseiten' });
}
