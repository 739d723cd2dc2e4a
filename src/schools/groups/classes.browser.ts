import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { NO_APP } from '#/testing/account.ts';
import { openApp } from '#/testing/browser.ts';
import { addSchool, enrol } from '#/testing/schoolClass.ts';
import { runSql } from '#/testing/signedInPupil.ts';
import { press } from '#/testing/wayIn.ts';

const CLASSES = '/einstellungen?section=klassen';

async function addHomework(page: Page, title: string, subject: string) {
  await page.getByTitle('Aufgabe', { exact: true }).click();
  const editor = page.getByRole('dialog', { name: 'Neue Aufgabe' });
  await editor.getByRole('button', { name: subject }).click();
  await editor.getByLabel('Titel').fill(title);
  await editor.getByText('Sichtbar für 9b').waitFor();
  await press(page, 'Speichern');
  await editor.waitFor({ state: 'detached' });
}

const tasksOf = (page: Page) => page.getByRole('region', { name: 'Aufgaben', exact: true });
const offered = (page: Page, title: string) => page.getByRole('article').filter({ hasText: title });

test('three classmates share homework as their settings say, also after one was offline', {
  timeout: 600_000,
}, async () => {
  const [anna, ben, cem] = await Promise.all(
    [1, 2, 3].map(() => openApp({ viewport: 'desktop', path: NO_APP })),
  );
  const school = await addSchool(anna);
  await Promise.all([
    enrol(anna, { name: 'Anna', school }),
    enrol(ben, { name: 'Ben', school }),
    enrol(cem, { name: 'Cem', school }),
  ]);

  await cem.goto('/einstellungen?section=homework_share');
  await cem.getByRole('switch', { name: 'Deutsch empfangen' }).click();
  await cem.getByText('Stummgeschaltet').waitFor();
  await Promise.all([anna, ben, cem].map((page) => page.goto('/planen')));

  await addHomework(anna, 'Gedicht lernen', 'Deutsch');
  await offered(ben, 'Gedicht lernen').getByText('Von Anna').waitFor();

  await anna.context().setOffline(true);
  await addHomework(anna, 'S. 12 Nr. 3', 'Mathematik');
  await tasksOf(anna).getByText('Gedicht lernen').click();
  await press(anna, /löschen$/i);
  await anna
    .getByRole('dialog', { name: /wirklich löschen/ })
    .getByRole('button', { name: 'Löschen' })
    .click();
  await anna.context().setOffline(false);

  await offered(ben, 'Gedicht lernen').waitFor({ state: 'detached' });
  await offered(cem, 'S. 12 Nr. 3').waitFor();
  await addHomework(anna, 'Aufsatz', 'Deutsch');
  await offered(ben, 'Aufsatz').waitFor();
  await offered(cem, 'S. 12 Nr. 3').getByRole('button', { name: 'Annehmen' }).click();
  await offered(cem, 'S. 12 Nr. 3').waitFor({ state: 'detached' });
  await cem.reload();
  await tasksOf(cem).getByText('S. 12 Nr. 3').waitFor();
  expect(await cem.getByText('Von Mitschülern').count()).toBe(0);
});

test('a pupil whom a classmate has let in creates a course, and then leaves the school', {
  timeout: 600_000,
}, async () => {
  const [anna, ben] = await Promise.all([
    openApp({ viewport: 'desktop', path: NO_APP }),
    openApp({ path: NO_APP }),
  ]);
  const school = await addSchool(anna);
  await Promise.all([
    enrol(anna, { name: 'Anna', school }),
    enrol(ben, { name: 'Ben', school, classLetter: null }),
  ]);

  // Far from the school, Ben cannot join by his position, only through a member.
  await runSql(anna, `update schools set latitude = 0 where name = '${school}'`);
  await ben.goto(CLASSES);
  await press(ben, 'B');
  await press(ben, 'Klasse 9b betreten');
  await press(ben, 'Stattdessen Einlass anfragen');
  await ben.getByText('Anfrage an die 9b gestellt.').waitFor();

  await anna.reload();
  // Uses the keyboard: to click a moving card, Playwright can scroll the carousel to another page.
  await anna.getByRole('button', { name: 'In die Klasse lassen' }).press('Enter');
  await anna.getByText('Ben will in deine Klasse').waitFor({ state: 'detached' });
  await ben.getByText('Du bist jetzt in der 9b').waitFor();
  await press(ben, 'Mitglieder von 9b');
  await ben.getByRole('listitem', { name: 'Anna' }).getByRole('button', { name: 'Adden' }).click();
  await ben.getByRole('button', { name: 'Zurückziehen' }).waitFor();

  await press(ben, 'Ersten Kurs anlegen');
  await ben.getByLabel('Fach', { exact: true }).selectOption('Physik');
  await press(ben, 'LK');
  await press(ben, 'Anlegen und beitreten');
  await ben.getByRole('button', { name: 'Physik · LK verlassen' }).waitFor();
  await anna.goto(CLASSES);
  await press(anna, 'Physik · LK beitreten');
  await anna.getByRole('button', { name: 'Physik · LK verlassen' }).waitFor();

  await press(ben, 'Verlassen');
  await ben.getByRole('dialog').getByRole('button', { name: 'Verlassen' }).click();
  await ben.getByLabel('Schule suchen').fill(school);
  await press(ben, `${school} wählen`);
  await ben.getByRole('button', { name: 'Klasse betreten' }).waitFor();
});
