import type { Browser } from 'playwright-core';
import { openAppPage } from '../appPage.ts';
import { fullPupil } from '../fullPupil.ts';
import { median, ms, SLOWED, slowDown } from './figures.ts';
import { CARDS, manyCards } from './manyCards.ts';
import { servedApp } from './serving.ts';

const FRAME_MS = 16;
/** Typed letter by letter. "wort" and "word" match every card. */
const LINES = ['wort 1234', 'Mathe offen', 'arbeitsblatt', 'word 77 wort'];

/** How long a keystroke takes in the search: until the text is shown, and until the results are. */
export async function benchSearch(browser: Browser): Promise<void> {
  await using app = await servedApp();
  const { decks, flashcards } = manyCards();
  const data = { ...fullPupil(Date.now()), decks, flashcards };
  const page = await openAppPage(browser, app.url, { data, path: '/noten' });
  await page.getByRole('button', { name: 'Suchen' }).click();
  const line = page.getByRole('textbox', { name: 'Suche' });
  await line.fill(`word ${CARDS - 1}`);
  await page.getByText(`Wort ${CARDS - 1}`).waitFor();

  await slowDown(page);
  const times: { line: number; list: number }[] = [];
  for (const text of LINES) {
    await line.fill('');
    times.push(...(await page.evaluate(timeKeystrokes, [...text])));
  }
  await page.context().close();

  const inTime = times.filter(({ line }) => line <= FRAME_MS).length;
  console.log(
    `Until the search over ${CARDS} cards has answered a keystroke (${SLOWED}, without drawing): the line ${ms(median(times.map(({ line }) => line)))}, ${inTime} of ${times.length} in time. Goal: one frame (${FRAME_MS} ms). The list follows after ${ms(median(times.map(({ list }) => list)))}.`,
  );
}

/** Milliseconds from each key until the text is laid out, and until the browser is idle again. */
async function timeKeystrokes(keys: string[]) {
  const idle = () => new Promise((resolve) => requestIdleCallback(resolve));
  const times = [];
  for (const key of keys) {
    await idle();
    const start = performance.now();
    document.execCommand('insertText', false, key);
    await Promise.resolve();
    document.body.getBoundingClientRect();
    const line = performance.now() - start;
    await idle();
    times.push({ line, list: performance.now() - start });
  }
  return times;
}
