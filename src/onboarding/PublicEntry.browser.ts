import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { createAccount, NO_APP, openSignedIn, setupAt } from '#/testing/account.ts';
import { openApp } from '#/testing/browser.ts';
import { mailedLink, pupilRecords } from '#/testing/signedInPupil.ts';
import {
  answerAboutYou,
  answerSetup,
  answerSubjects,
  enterNewAccount,
  finishSetup,
  openSection,
  PASSWORD,
  plannerOf,
  press,
  pressOnLanding,
  signIn,
  signUp,
  startWithoutAccount,
} from '#/testing/wayIn.ts';

test('without an account, an interrupted setup goes on after a reload and creates the planner', async () => {
  const page = await openApp();
  await startWithoutAccount(page);
  await answerAboutYou(page);
  await page.getByLabel('Bundesland').selectOption('Bayern');
  await press(page, 'Weiter');
  await press(page, 'Gymnasium');
  await press(page, 'Stufe 9');
  await page.getByRole('heading', { name: 'Du bekommst Noten 1–6' }).waitFor();

  await page.reload();
  await answerSubjects(page, ['Deutsch', 'Mathematik']);
  await page.getByText('Gymnasium · Stufe 9').waitFor();
  await finishSetup(page);

  await page.goto('/noten');
  await page.getByText('Mathematik').first().waitFor();
  expect(await page.evaluate(() => localStorage.getItem('onboarding_pending'))).toBeNull();
});

test('the setup stores the planner in a new account, and a second device loads it from there', async () => {
  const page = await openApp({ viewport: 'desktop' });
  const email = await signUp(page);
  await answerSetup(page, ['Latein']);
  await page.getByText(`Konto: ${email}`).waitFor();
  await finishSetup(page);

  const other = await openApp();
  await signIn(other, email);
  await plannerOf(other).waitFor();
  await other.goto('/noten');
  await other.getByText('Latein').first().waitFor();
});

test('the link in the sign-up mail confirms the address once, also when opened on another device', async () => {
  const page = await openApp();
  await page.request.post('/dev/sign-up', { data: { confirm: true } });
  const email = await enterNewAccount(page);
  await page.getByRole('status').getByText('Bitte bestätige zuerst die E-Mail').waitFor();
  const link = await mailedLink(page, email);

  const other = await openApp({ path: link });
  await other.getByText('Deine E-Mail-Adresse ist bestätigt.').waitFor();
  await other.goto(link);
  await other.getByText('Dieser Link ist abgelaufen oder schon benutzt.').waitFor();
  // Her own device already shows the form for signing in.
  await press(page, 'Anmelden');
  await page.getByLabel('Vorname').waitFor();
  await page.request.post('/dev/sign-up', { data: { confirm: false } });
});

test('a new pupil can sign up, sign out and sign in again', async () => {
  const page = await openApp({ viewport: 'desktop' });
  const email = await signUp(page);
  await page.getByLabel('Vorname').fill('Lena');
  await press(page, 'Zurück');
  await press(page, 'Einrichtung fortsetzen');
  expect(await page.getByLabel('Vorname').inputValue()).toBe('Lena');
  await press(page, 'Zurück');
  await page.getByText(`Angemeldet als ${email}`).waitFor();
  await press(page, 'abmelden');

  await signIn(page, email, 'Falsch-2026!');
  await page.getByRole('alert').getByText('E-Mail oder Passwort ist falsch.').waitFor();
  await press(page, 'Zurück');
  await press(page, 'Zurück');
  await signIn(page, email);
  await page.getByLabel('Vorname').waitFor();
});

test('a planner that waits on the device comes back at the sign-in, which is completed', async () => {
  const data = pupilRecords(17, {});
  const { page, email } = await openSignedIn({ path: '/einstellungen?section=profile', data });
  // So the device cannot know whether the account has all of it.
  await page.context().route('**/rest/v1/**', (request) => request.abort());
  await press(page, 'Abmelden');
  await press(page, 'Planer hier entfernen');
  await press(page, 'Trotzdem entfernen');
  await page.getByRole('button', { name: 'Kostenlos starten' }).first().waitFor();
  await page.context().unrouteAll();

  await signIn(page, email);
  await plannerOf(page).waitFor();
  await openSection(page, 'Profil');
  await page.getByText('Abgleich aktiv').waitFor();
});

test('the demo is still there after a restart, and ends when the pupil signs in', async () => {
  const page = await openApp();
  const email = await createAccount(page);
  await pressOnLanding(page, 'Demo ausprobieren');
  await plannerOf(page).waitFor();
  await page.reload();
  await openSection(page, 'Profil');
  await press(page, 'Anmelden');
  await page.getByLabel('E-Mail').fill(email);
  await page.getByLabel('Passwort').fill(PASSWORD);
  await press(page, 'Anmelden');
  await page.getByText('Dein Konto ist bereit.').waitFor();
});

test('with a marketing site, the app redirects visitors to that site, but not signed-in pupils', async () => {
  const page = await openApp();
  const leaveDomains = await serveOnTwoDomains(page);
  await page.goto('https://app.pultino.example/?from=poster');
  await page.waitForURL('https://pultino.example/?from=poster');
  await signUp(page);
  expect(page.url()).toBe('https://app.pultino.example/setup?from=poster');

  // The setup goes on even if the browser has lost the answers given so far.
  await page.evaluate(() => localStorage.removeItem('onboarding_pending'));
  await page.goto('https://app.pultino.example/');
  await page.getByLabel('Vorname').waitFor();
  await press(page, 'Zurück');
  await press(page, 'abmelden');
  await page.waitForURL('https://pultino.example/');
  await leaveDomains();
});

test('an invite is shown on the marketing site, and without an account again after the setup', async () => {
  const page = await openApp();
  const leaveDomains = await serveOnTwoDomains(page);
  await page.goto('https://app.pultino.example/join?friend=ABC234&name=Test');
  await page.getByText('Du wurdest von Test eingeladen').waitFor();
  expect(new URL(page.url()).host).toBe('pultino.example');

  // The invite also waits for a setup that was interrupted.
  await page.goto(`https://app.pultino.example${NO_APP}`);
  await page.evaluate(
    (setup) => localStorage.setItem('onboarding_pending', JSON.stringify(setup)),
    setupAt('done', ['Mathematik'], { noAccount: true }),
  );
  await page.goto('https://app.pultino.example/');
  await press(page, 'Los geht’s');
  await page.getByRole('dialog', { name: 'Einladung' }).getByText('Konto erstellen').waitFor();
  await leaveDomains();
});

/** Serves the app as a deployment does: the marketing site and the app each have their domain. */
async function serveOnTwoDomains(page: Page): Promise<() => Promise<void>> {
  const { origin } = new URL(page.url());
  await page.context().route(/^https:\/\/(app\.)?pultino\.example\//, async (route) => {
    const { pathname, search } = new URL(route.request().url());
    // The local backend only accepts requests from local pages.
    const headers = { ...route.request().headers(), origin };
    const response = await route.fetch({ url: origin + pathname + search, headers });
    await route.fulfill({ response });
  });
  // Removes the route before the page closes, which may still be loading files through it.
  return () => page.context().unrouteAll({ behavior: 'ignoreErrors' });
}
