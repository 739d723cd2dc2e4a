import { expect, test } from 'vitest';
import { openSignedIn, setupAt } from '#/testing/account.ts';
import { openApp } from '#/testing/browser.ts';
import { pupilRecords } from '#/testing/signedInPupil.ts';
import { finishSetup, PASSWORD, plannerOf, press } from '#/testing/wayIn.ts';

test('on a shared tablet, the planner of one account never gets into the other', async () => {
  const { page: phone, email } = await openSignedIn({ setup: setupAt('done', ['Latein']) });
  await finishSetup(phone);
  await phone.close();

  const data = pupilRecords(17, {});
  const { page: tablet } = await openSignedIn({ path: '/einstellungen?section=data', data });
  await press(tablet, 'Abmelden');
  await press(tablet, 'Nur abmelden');
  await press(tablet, 'Anmelden');
  await tablet.getByLabel('E-Mail').fill(email);
  await tablet.getByLabel('Passwort').fill(PASSWORD);
  await press(tablet, 'Anmelden');
  await tablet.getByText('Im anderen Konto bleibt alles erhalten.').waitFor();
  // The question is still there after a reload.
  await tablet.reload();
  await Promise.all([tablet.waitForEvent('load'), press(tablet, 'Leer beginnen')]);

  await tablet.getByText('Abgleich aktiv').waitFor();
  await tablet.goto('/noten');
  const subjects = tablet.locator('.subject-row .title');
  await expect.poll(() => subjects.allTextContents()).toEqual(['Latein']);
});

test('who signs in where a brother has a planner without an account reads that, and when hers is still loading', async () => {
  const phone = await openSignedIn({ data: pupilRecords(17, { name: 'Mia' }) });
  await phone.page.close();

  const data = pupilRecords(13, { name: 'Ben', classLevel: '7' });
  const tablet = await openApp({ path: '/einstellungen?section=data', data });
  const whose = tablet.getByText('Der Planer auf diesem Gerät (Ben, 7. Klasse) kommt in dieses');
  async function signIn() {
    await press(tablet, 'Anmelden');
    await whose.waitFor();
    await tablet.getByLabel('E-Mail').fill(phone.email);
    await tablet.getByLabel('Passwort').fill(PASSWORD);
    await press(tablet, 'Anmelden');
  }

  await signIn();
  const question = tablet.getByRole('dialog', { name: 'Welcher Planer geht weiter?' });
  await question.getByText('(Ben, 7. Klasse)').waitFor();
  await question.getByRole('button', { name: 'Abbrechen' }).click();
  await question.waitFor({ state: 'hidden' });
  await tablet.reload();
  await whose.waitFor();

  await signIn();
  let release = () => {};
  const waiting = new Promise<void>((resolve) => {
    release = resolve;
  });
  await tablet.route('**/rpc/account_state', async (route) => {
    await waiting;
    await route.continue();
  });
  await press(tablet, 'Den aus deinem Konto weiterführen');
  const banner = tablet.getByText('Dein Planer wird noch geladen');
  await banner.waitFor();
  await plannerOf(tablet).waitFor();
  release();
  await banner.waitFor({ state: 'hidden' });
});
