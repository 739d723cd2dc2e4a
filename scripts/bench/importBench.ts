import type { Browser } from 'playwright-core';
import { openAppPage } from '../appPage.ts';
import { fullPupil } from '../fullPupil.ts';
import { median, ms } from './figures.ts';
import { servedApp } from './serving.ts';

const ROUNDS = 5;

/** How long the page stands still while it imports the backup of eight school years. */
export async function benchImport(browser: Browser): Promise<void> {
  await using app = await servedApp();
  const pupil = fullPupil(Date.now());
  const { settings, lessonChanges, focusSessions, decks, cardTopics, flashcards, ...lists } = pupil;
  const backup = JSON.stringify({ version: 6, settings: settings[0], ...lists }, null, 2);
  const path = '/einstellungen?section=data';
  const page = await openAppPage(browser, app.url, { path, data: { ...pupil } });
  await page.getByRole('button', { name: /Erweiterte Wiederherstellung/ }).click();

  const imports: number[][] = [];
  const rests: number[][] = [];
  for (let round = 0; round < ROUNDS; round += 1) {
    rests.push(await page.evaluate(timePauses, null));
    imports.push(await page.evaluate(timePauses, backup));
  }
  await page.context().close();

  const longest = (rounds: number[][]) => ms(median(rounds.map((pauses) => Math.max(...pauses))));
  const whole = median(imports.map((pauses) => pauses.reduce((sum, pause) => sum + pause)));
  console.log(
    `Longest pause while a full planner is imported: ${longest(imports)}, against ${longest(rests)} at rest. Goal: at most 50 ms. The whole import: ${ms(whole)}.`,
  );
}

/** Milliseconds between the page's turns until the backup is imported; without one, of a rest. */
async function timePauses(backup: string | null): Promise<number[]> {
  const picker = document.querySelector<HTMLInputElement>('input[type=file]');
  if (!picker) throw new Error('The page has no file picker.');
  const chosen = new DataTransfer();
  if (backup) chosen.items.add(new File([backup], 'backup.json'));
  picker.files = chosen.files;
  globalThis.confirm = () => true;
  await new Promise((done) => setTimeout(done));

  const pauses: number[] = [];
  let last = performance.now();
  picker.dispatchEvent(new Event('change', { bubbles: true }));
  while (pauses.length < 100 || document.querySelector('[aria-busy]')) {
    await new Promise((done) => setTimeout(done));
    pauses.push(performance.now() - last);
    last = performance.now();
  }
  if (backup && !document.body.textContent.includes('Import erfolgreich')) {
    throw new Error('The import has failed.');
  }
  return pauses;
}
