import { expect, test } from 'vitest';
import { openSignedIn, setupAt } from '#/testing/account.ts';
import { pupilRecords } from '#/testing/signedInPupil.ts';
import { finishSetup, PASSWORD, press } from '#/testing/wayIn.ts';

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
