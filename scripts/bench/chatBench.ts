import type { Browser, Page } from 'playwright-core';
import { openAppPage } from '../appPage.ts';
import { fullPupil } from '../fullPupil.ts';
import { median, ms, SLOWED, slowDown } from './figures.ts';
import { servedApp } from './serving.ts';

const ROUNDS = 7;
const OTHER_ANSWERS = 20;

/** Whether a task is changed more slowly when the chat has many answers that do not show it. */
export async function benchChat(browser: Browser): Promise<void> {
  await using app = await servedApp();
  const page = await openAppPage(browser, app.url, { data: { ...fullPupil(Date.now()) } });
  await page.waitForLoadState('networkidle');
  await slowDown(page);

  await ask(page, 'Welche Aufgaben sind offen?', 0);
  const alone = await page.evaluate(timeReopening, ROUNDS);
  for (let index = 1; index <= OTHER_ANSWERS; index += 1) {
    await ask(page, 'Wie ist mein Schnitt?', index);
  }
  const amongOthers = await page.evaluate(timeReopening, ROUNDS);
  await page.context().close();

  console.log(
    `Until a task that is opened again shows in the chat (${SLOWED}, with saving): ${ms(median(alone))} in the only answer, ${ms(median(amongOthers))} beside ${OTHER_ANSWERS} other answers. Goal: about the same.`,
  );
}

async function ask(page: Page, question: string, index: number): Promise<void> {
  const input = page.getByRole('textbox', { name: /^Schnell anlegen|^Frage an/ });
  await input.fill(question);
  await input.press('Enter');
  await page.locator('.chat-answer').nth(index).waitFor();
}

/** Ticks and unticks a task. Only unticking is timed, because ticking waits for an animation. */
async function timeReopening(rounds: number): Promise<number[]> {
  const row = document.querySelector('.chat-panel .task');
  const check = row?.querySelector('button');
  if (!row || !check) throw new Error('The answer shows no task');

  const times: number[] = [];
  for (let toggle = 0; toggle < rounds * 2; toggle += 1) {
    await new Promise((resolve) => setTimeout(resolve, 500));
    const start = performance.now();
    await new Promise<void>((resolve) => {
      const changes = new MutationObserver(() => {
        changes.disconnect();
        resolve();
      });
      changes.observe(row, { attributeFilter: ['class'] });
      check.click();
    });
    if (!row.classList.contains('done')) times.push(performance.now() - start);
  }
  return times;
}
