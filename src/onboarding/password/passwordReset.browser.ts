import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { createAccount, openSignedIn } from '#/testing/account.ts';
import { openApp } from '#/testing/browser.ts';
import { mailedLink } from '#/testing/signedInPupil.ts';
import { press } from '#/testing/wayIn.ts';
import { ANON_KEY } from '../../../backend/local/tokens.ts';

const NEW_PASSWORD = 'Ärger 2027';

test('the link in the mail works in another browser, and only once', async () => {
  const { email, link } = await askForLink();

  const page = await openApp({ path: link });
  await page.getByText(`Konto: ${email}`).waitFor();
  expect(page.url()).not.toContain('token');
  await page.getByLabel('Neues Passwort').press('Enter');
  await page.getByText('Dem Passwort fehlt noch: mindestens 8 Zeichen').waitFor();
  await saveNewPassword(page);
  await page.getByText('Du bist bereits angemeldet.').waitFor();
  await page.getByRole('link', { name: 'Weiter zur App' }).click();
  await page.getByText(`Angemeldet als ${email}`).waitFor();

  const later = await openApp({ path: link });
  await later.getByRole('heading', { name: 'Link nicht mehr gültig' }).waitFor();
  // Also on a new device, the way leads on: another mail, or the new password.
  await later.getByRole('link', { name: 'Zum Anmelden' }).click();
  await press(later, 'Mit E-Mail fortfahren');
  await later.getByLabel('E-Mail').fill(email);
  await press(later, 'Passwort vergessen?');
  await later.getByText('Der Link gilt eine Stunde.').waitFor();
  await later.getByRole('button', { name: /^Nochmal schicken in \d+ s$/ }).waitFor();
  await later.getByLabel('Passwort').fill(NEW_PASSWORD);
  await press(later, 'Anmelden');
  await later.getByLabel('Vorname').waitFor();
});

test('a reset link for another account leaves the pupil signed in to their own account', async () => {
  const { link } = await askForLink();
  const { page, email } = await openSignedIn();

  await page.goto(link);
  await saveNewPassword(page);
  await page.goto('/');
  await page.getByText(`Angemeldet als ${email}`).waitFor();
});

test('a planner without an account is only added to the account of a reset link if the pupil agrees', async () => {
  const { email, link } = await askForLink();
  const page = await openApp({ data: 'full' });
  const redirect = page.waitForResponse(link);
  await page.goto(link);
  const tokens = new URLSearchParams((await redirect).headers().location.split('#')[1]);

  await page.getByLabel('Neues Passwort').fill(NEW_PASSWORD);
  await press(page, 'Passwort speichern');
  await page.getByRole('dialog', { name: email }).getByText('Abbrechen').click();
  await page.getByRole('heading', { name: 'Passwort geändert' }).waitFor();
  expect(await page.evaluate(() => localStorage.getItem('pultino:session'))).toBeNull();

  // The link's tokens, which stay in the browser's history, no longer work.
  const renewal = await page.request.post('/auth/v1/token?grant_type=refresh_token', {
    headers: { apikey: ANON_KEY },
    data: { refresh_token: tokens.get('refresh_token') },
  });
  expect(await renewal.text()).toContain('refresh_token_not_found');
});

/** Creates an account on another device, and returns the link from its reset mail. */
async function askForLink(): Promise<{ email: string; link: string }> {
  const page = await openApp({ path: '/login' });
  const email = await createAccount(page);
  await press(page, 'Mit E-Mail fortfahren');
  await press(page, 'Passwort vergessen?');
  await page.getByText('Trag oben zuerst deine E-Mail-Adresse ein.').waitFor();
  await page.getByLabel('E-Mail').fill(email);
  await press(page, 'Passwort vergessen?');
  await page.getByText('E-Mail verschickt').waitFor();

  const link = await mailedLink(page, email);
  await page.close();
  return { email, link };
}

async function saveNewPassword(page: Page): Promise<void> {
  await page.getByLabel('Neues Passwort').fill(NEW_PASSWORD);
  await press(page, 'Passwort speichern');
  await page.getByRole('heading', { name: 'Passwort geändert' }).waitFor();
}
