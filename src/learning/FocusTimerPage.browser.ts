import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { openApp } from '#/testing/browser.ts';
import { storedTable } from '#/testing/storedTable.ts';
import { press } from '#/testing/wayIn.ts';

const MINUTE = 60_000;
const START = new Date(2027, 2, 10, 15).getTime();

async function sessionsOfRun(page: Page): Promise<unknown[]> {
  const sessions = (await storedTable(page, 'focusSessions')) as { startedAt: number }[];
  return sessions.filter(({ startedAt }) => startedAt === START);
}

async function startRun(mode: string): Promise<Page> {
  const page = await openApp({ data: 'full', path: '/lernen', viewport: 'desktop' });
  await page.clock.setFixedTime(START);
  await press(page, 'Freies Lernen');
  await page.getByRole('dialog').getByRole('button', { name: 'Mathematik', exact: true }).click();
  await press(page, mode);
  await press(page, 'Fokus starten');
  await page.getByRole('button', { name: 'Timer anhalten' }).waitFor();
  return page;
}

test('a countdown survives a reload, and two tabs store it once', async () => {
  const page = await startRun('Timer');
  await page.clock.setFixedTime(START + 10 * MINUTE);
  await page.reload();
  await page.getByText('20:00').waitFor();
  const other = await page.context().newPage();
  await other.goto('/lernen');
  await other.getByText('Fokus läuft').waitFor();

  await page.clock.setFixedTime(START + 90 * MINUTE);
  await page.getByText('30:00').waitFor();
  await other.getByText('Fokus starten').waitFor();
  expect(await sessionsOfRun(page)).toMatchObject([
    { mode: 'timer', focusedMs: 30 * MINUTE, subjectId: expect.any(String) },
  ]);
});

test('a forgotten stopwatch asks for the minutes studied until they are entered', async () => {
  const page = await startRun('Stoppuhr');
  await page.clock.setFixedTime(START + 300 * MINUTE);
  const minutes = page.getByLabel('Gelernte Minuten');
  expect(await minutes.inputValue()).toBe('240');
  await page.keyboard.press('Escape');
  await minutes.waitFor({ state: 'detached' });

  await page.goto('/lernen/statistik');
  await minutes.fill('23');
  await press(page, 'Eintragen');
  await minutes.waitFor({ state: 'detached' });
  expect(await sessionsOfRun(page)).toMatchObject([{ endedAt: START + 23 * MINUTE }]);
});
