import type { Browser } from 'playwright-core';
import { openAppPage } from '../appPage.ts';
import { fullPupil } from '../fullPupil.ts';
import { median, ms, SLOWED, slowDown } from './figures.ts';
import { servedApp } from './serving.ts';

const FRAME_MS = 16;
const PASTES = 7;
const TYPED = 'Mathe Arbeitsblatt Seite 42 Nummer 3 bis nächste Stunde abgeben';
const PASTED = `Referat nächste Stunde ${'Gliederung überarbeiten und Quellen prüfen '.repeat(7).slice(0, 270)} Mathe `;

/** How long the capture bar takes for a keystroke, and for a pasted line of 300 characters. */
export async function benchCapture(browser: Browser): Promise<void> {
  await using app = await servedApp();
  const page = await openAppPage(browser, app.url, { data: { ...fullPupil(Date.now()) } });
  await page.getByRole('textbox', { name: 'Schnell anlegen' }).focus();
  await page.waitForLoadState('networkidle');

  await slowDown(page);
  const keys = await page.evaluate(timeInsertions, [...TYPED]);
  const pastes: number[] = [];
  for (let round = 0; round < PASTES; round += 1) {
    await page.keyboard.press('Escape');
    pastes.push(...(await page.evaluate(timeInsertions, [PASTED])));
  }
  await page.context().close();

  const inTime = keys.filter((time) => time <= FRAME_MS).length;
  console.log(
    `Until the capture bar has answered (${SLOWED}, without drawing): a keystroke ${ms(median(keys))}, ${inTime} of ${keys.length} in time. Goal: one frame (${FRAME_MS} ms). A pasted line of ${PASTED.length} characters: ${ms(median(pastes))}. Goal: 50 ms.`,
  );
}

/** Milliseconds from each insertion into the focused field until the page is laid out again. */
async function timeInsertions(texts: string[]): Promise<number[]> {
  const times: number[] = [];
  for (const text of texts) {
    await new Promise(requestAnimationFrame);
    const start = performance.now();
    document.execCommand('insertText', false, text);
    await Promise.resolve();
    document.body.getBoundingClientRect();
    times.push(performance.now() - start);
  }
  return times;
}
