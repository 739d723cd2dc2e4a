/*
 * Saves and restores a backup through the app's own buttons, passing its content as text so that a
 * test can compare or alter it.
 */
import { readFile } from 'node:fs/promises';
import type { Page } from 'playwright-core';
import { press } from './wayIn.ts';

// Both functions need the data section of the settings to be open.

export async function exportBackup(page: Page): Promise<{ name: string; text: string }> {
  // Starts waiting before the press, because a download that began earlier would be missed.
  const [download] = await Promise.all([page.waitForEvent('download'), press(page, 'Exportieren')]);
  return {
    name: download.suggestedFilename(),
    text: await readFile(await download.path(), 'utf8'),
  };
}

export async function restoreBackup(page: Page, text: string): Promise<void> {
  await press(page, /^Erweiterte Wiederherstellung/);
  const file = { name: 'backup.json', mimeType: 'application/json', buffer: Buffer.from(text) };
  await page.locator('input[type=file]').setInputFiles(file);
  await press(page, 'Ersetzen');
}
