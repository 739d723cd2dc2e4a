import { expect, test } from 'vitest';
import { now } from '#/data/base/clock.ts';
import { openSignedIn } from '#/testing/account.ts';
import { sampleRecords } from '#/testing/sampleRecords.ts';
import { birthDateAt } from '#/testing/wayIn.ts';

test('a new account is asked for its age, then sees its quota and chooses what the AI may do', async () => {
  const data = sampleRecords('empty', now());
  const settings = data.settings?.map((one) => ({ ...one, birthDate: undefined }));
  const { page } = await openSignedIn({
    path: '/einstellungen?section=ai',
    data: { ...data, settings },
  });
  const question = page.getByRole('dialog', { name: 'Wie alt bist du?' });
  await question.getByLabel('Geburtstag').fill(birthDateAt(14));
  await question.getByRole('button', { name: 'Speichern' }).click();
  await question.waitFor({ state: 'detached' });

  await page.getByText('Die KI-Funktionen starten, sobald deine Eltern zugestimmt').waitFor();
  await page.getByText('100 % übrig').waitFor();

  const switchedOn = page.getByRole('switch', { checked: true });
  const master = page.getByRole('switch', { name: 'KI-Funktionen nutzen' });
  await page.getByRole('switch', { name: 'Prüfung auswerten' }).click();
  await master.click();
  await expect.poll(() => switchedOn.count()).toBe(0);
  await master.click();
  await expect.poll(() => switchedOn.count()).toBe(6);
  await page.getByRole('switch', { name: 'Prüfung auswerten', checked: false }).waitFor();
});
