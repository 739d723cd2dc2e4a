import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { openApp } from '#/testing/browser.ts';

const palette = (page: Page) => page.getByRole('dialog', { name: 'Suche' });
const line = (page: Page) => page.getByRole('textbox', { name: 'Suche' });

async function searchByShortcut(page: Page, text: string) {
  await page.getByRole('button', { name: 'Suchen' }).waitFor();
  await page.keyboard.press('Control+k');
  await line(page).waitFor();
  await page.keyboard.type(text);
}

test('Escape first closes the picker, then clears the line, then closes the search; Enter opens a page or starts a timer', async () => {
  const page = await openApp({ data: 'full', viewport: 'desktop' });
  await searchByShortcut(page, 'Mathe');
  await palette(page).getByRole('button', { name: '+ Art' }).click();
  await page.keyboard.press('Escape');
  await page.getByRole('toolbar', { name: 'Auswahl' }).waitFor({ state: 'detached' });
  expect(await line(page).inputValue()).toBe('Mathe');
  await page.keyboard.press('Escape');
  expect(await line(page).inputValue()).toBe('');
  await page.keyboard.press('Escape');
  await palette(page).waitFor({ state: 'detached' });

  await searchByShortcut(page, 'notenberechnung\n');
  await page.waitForURL('/einstellungen?section=grading');
  await searchByShortcut(page, 'timer 20\n');
  await page.waitForURL('/lernen/fokus');
  await page
    .getByText(/^19:\d\d$/)
    .first()
    .waitFor();
});

test('on a phone, a task that the search does not find is created from the search, then found, ticked off and opened', async () => {
  const page = await openApp({ data: 'full', path: '/noten' });
  async function search() {
    await page.getByRole('button', { name: 'Suchen' }).tap();
    await line(page).fill('Geburtstag Oma');
  }

  await search();
  await page.getByRole('button', { name: '„Geburtstag Oma“ anlegen' }).tap();
  const editor = page.getByRole('dialog', { name: 'Neue Aufgabe' });
  await editor.getByRole('button', { name: /Speichern|Anlegen/ }).tap();
  await editor.waitFor({ state: 'detached' });

  await search();
  const row = page.getByRole('list', { name: 'Treffer' });
  await row.getByRole('button', { name: /^Erledigen/ }).tap();
  await row.getByRole('button', { name: 'Wieder öffnen' }).waitFor();
  await row.getByRole('button', { name: /^Geburtstag Oma/ }).tap();
  await page.getByRole('dialog', { name: /Geburtstag Oma/ }).waitFor();
});

test('the search answers a call for help, and Enter does not make a task of it', async () => {
  const page = await openApp({ data: 'full', viewport: 'desktop' });
  await searchByShortcut(page, 'ich kann nicht mehr 😭\n');
  await palette(page).getByText('116\u00a0111').waitFor();
  await palette(page).getByRole('button', { name: 'Das ist für die Schule' }).click();
  await page.getByRole('dialog', { name: 'Neue Aufgabe' }).waitFor();
});
