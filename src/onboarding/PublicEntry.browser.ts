import { expect, test } from 'vitest';
import { openApp } from '#/testing/browser.ts';
import { mailedLink } from '#/testing/signedInPupil.ts';
import {
  answerAboutYou,
  answerSetup,
  answerSubjects,
  enterNewAccount,
  finishSetup,
  plannerOf,
  press,
  pressOnLanding,
  signIn,
  signUp,
  startWithoutAccount,
} from '#/testing/wayIn.ts';

test('class 9 of a Gymnasium in Bavaria, without an account and with an interruption', async () => {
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

test('a new account gets its planner, and another device finds it', async () => {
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

test('the link in the sign-up mail says on another device that the address is confirmed', async () => {
  const page = await openApp();
  await page.request.post('/dev/sign-up', { data: { confirm: true } });
  const email = await enterNewAccount(page);
  await page.getByRole('alert').getByText('Bitte bestätige zuerst die E-Mail').waitFor();
  const link = await mailedLink(page, email);

  const other = await openApp({ path: link });
  await other.getByText('Deine E-Mail-Adresse ist bestätigt.').waitFor();
  await other.goto(link);
  await other.getByText('Dieser Link ist abgelaufen oder schon benutzt.').waitFor();
  await page.request.post('/dev/sign-up', { data: { confirm: false } });
});

test('signs up, out and in again', async () => {
  const page = await openApp({ viewport: 'desktop' });
  const email = await signUp(page);
  await page.evaluate(() => localStorage.removeItem('onboarding_pending'));
  await page.reload();
  await page.getByText(`Angemeldet als ${email}`).waitFor();
  await press(page, 'abmelden');

  await signIn(page, email, 'Falsch-2026!');
  await page.getByRole('alert').getByText('E-Mail oder Passwort ist falsch.').waitFor();
  await press(page, 'Zurück');
  await press(page, 'Zurück');
  await signIn(page, email);
  await page.getByLabel('Vorname').waitFor();
});

test('the demo is still there after a restart', async () => {
  const page = await openApp();
  await pressOnLanding(page, 'Demo ausprobieren');
  await plannerOf(page).waitFor();
  await page.reload();
  await plannerOf(page).waitFor();
});

test('beside a marketing site, only a signed-in pupil stays with the app', async () => {
  const page = await openApp();
  const { origin } = new URL(page.url());
  await page.context().route(/^https:\/\/(app\.)?pultino\.example\//, async (route) => {
    const { pathname, search } = new URL(route.request().url());
    // The local backend answers local pages only.
    const headers = { ...route.request().headers(), origin };
    const response = await route.fetch({ url: origin + pathname + search, headers });
    await route.fulfill({ response });
  });

  await page.goto('https://app.pultino.example/?from=poster');
  await page.waitForURL('https://pultino.example/?from=poster');
  await signUp(page);
  expect(page.url()).toBe('https://app.pultino.example/setup?from=poster');

  // As after the browser's data was cleared in part.
  await page.evaluate(() => localStorage.removeItem('onboarding_pending'));
  await page.goto('https://app.pultino.example/');
  await page.getByLabel('Vorname').waitFor();
  // The page may still be fetching files through the route.
  await page.context().unrouteAll({ behavior: 'ignoreErrors' });
});
