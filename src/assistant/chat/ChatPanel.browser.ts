import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { openSignedIn } from '#/testing/account.ts';
import { openApp } from '#/testing/browser.ts';
import { pupilRecords } from '#/testing/signedInPupil.ts';

const panel = (page: Page) => page.getByRole('region', { name: 'pultino AI Chat' });
const input = (page: Page) => page.getByRole('textbox', { name: /^Schnell anlegen|^Frage an/ });
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

async function say(page: Page, text: string): Promise<void> {
  await page.locator('#splash').waitFor({ state: 'detached' });
  await input(page).fill(text);
  await input(page).press('Enter');
}

test('a question in the bar opens the chat, an example fills the line, and Back closes it', async () => {
  const page = await openApp({ data: 'full' });
  await say(page, 'Was kannst du?');
  await page.getByTitle('Anfangen: Wer ist mein Mathelehrer?').tap();
  await page.keyboard.type('Mathelehrer?');
  expect(await input(page).inputValue()).toBe('Wer ist mein Mathelehrer?');
  await page.keyboard.press('Enter');
  await page.getByRole('region', { name: 'Infos zu Mathematik' }).waitFor();

  await page.goBack();
  await panel(page).waitFor({ state: 'hidden' });
  await button(page, 'pultino AI Chat öffnen').tap();
  await panel(page).waitFor();
  expect(new URL(page.url()).pathname).toBe('/');
  await page.getByTitle('Mathematik öffnen').tap();
  await page.waitForURL(/\/noten\/./);
});

test('the AI proposes a deck and fills it, and its card can still undo it after a visit', async () => {
  const data = pupilRecords(17, { aiConsentAccepted: true });
  const { page } = await openSignedIn({ viewport: 'desktop', data });
  const query = { intent: 'create_deck', subjects: ['Englisch'], title: 'Unit 3' };
  await page.request.post('/dev/answers', {
    data: { target: 'functions/ai-assistant', json: { query } },
  });
  await button(page, 'pultino AI Chat öffnen').click();
  await say(page, 'Leg ein Karteikarten-Set für Englisch Unit 3 an');
  await button(page, 'Mit KI füllen').click();
  await button(page, 'Set öffnen').click();
  await page.getByRole('heading', { name: 'Unit 3' }).waitFor();

  await page.goBack();
  await button(page, 'pultino AI Chat öffnen').click();
  await button(page, 'Rückgängig').click();
  await panel(page).getByText('Rückgängig gemacht').waitFor();
});
