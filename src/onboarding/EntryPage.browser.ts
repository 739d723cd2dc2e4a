import { expect, test } from 'vitest';
import { openApp } from '#/testing/browser.ts';

const PASSWORD = 'Pultino-2026!';

test('signs up, out and in again', async () => {
  const page = await openApp({ viewport: 'desktop' });
  const email = `mia-${crypto.randomUUID()}@schule.test`;

  await page.getByRole('tab', { name: 'Neu registrieren' }).click();
  await page.getByLabel('E-Mail').fill(email);
  await page.getByLabel('Passwort').fill('kurz');
  await page.getByRole('button', { name: 'Konto anlegen' }).click();
  await page.getByText('Dem Passwort fehlt noch: mindestens 8 Zeichen').waitFor();

  await page.getByLabel('Passwort').fill(PASSWORD);
  await page.getByRole('button', { name: 'Konto anlegen' }).click();
  await page.getByText(`Angemeldet als ${email}`).waitFor();
  await page.reload();
  await page.getByRole('button', { name: 'Abmelden' }).click();

  await page.getByLabel('E-Mail').fill(email);
  await page.getByLabel('Passwort').fill(PASSWORD);
  await page.getByRole('button', { name: 'Anmelden' }).click();
  await page.getByText(`Angemeldet als ${email}`).waitFor();
});

test.each([
  ['Leer starten', 0],
  ['Erst mal die Demo ansehen', 12],
])('%s leads into a planner that is still there after a restart', async (button, subjects) => {
  const page = await openApp();
  await page.getByRole('button', { name: button }).click();
  await page.getByRole('navigation', { name: 'Hauptseiten' }).waitFor();
  await page.reload();
  await page.getByRole('navigation', { name: 'Hauptseiten' }).waitFor();

  const stored = await page.evaluate(countSubjects);
  expect(stored).toBe(subjects);
});

function countSubjects(): Promise<number> {
  return new Promise((done, fail) => {
    const opening = indexedDB.open('merkheft');
    opening.onerror = () => fail(opening.error);
    opening.onsuccess = () => {
      const count = opening.result.transaction('subjects').objectStore('subjects').count();
      count.onsuccess = () => done(count.result);
      count.onerror = () => fail(count.error);
    };
  });
}
