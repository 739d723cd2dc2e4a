import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { AxeResults, NodeResult, RunOptions } from 'axe-core';
import { THEMES_IN_ORDER } from '../src/settings/themes.ts';
import { openAppPage } from './appPage.ts';
import { buildApp, serveApp } from './appServer.ts';
import { launchChromium } from './chromium.ts';

declare const axe: { run(options: RunOptions): Promise<AxeResults> };

// Checks the page with all controls: the colours in every theme, the other rules of axe once.
const folder = await mkdtemp(join(tmpdir(), 'pultino-contrast-'));
await buildApp(folder, 'development');
const app = await serveApp({ folder, port: 0 });
const browser = await launchChromium();
let faults = 0;

// Without animations everything stands in its place.
const path = '/kit?animationLevel=minimal';
const page = await openAppPage(browser, app.url, { path, viewport: 'desktop' });
await page.getByRole('heading', { name: 'Bausteine' }).waitFor();
await page.addScriptTag({ path: 'node_modules/axe-core/axe.min.js' });
// Its scale is fixed, as in every page of the app.
await report('All rules', { rules: { 'meta-viewport': { enabled: false } } });

for (const { id } of THEMES_IN_ORDER) {
  await page.getByLabel('Thema').selectOption(id);
  for (const mode of ['Hell', 'Dunkel']) {
    await page.getByRole('button', { name: mode }).first().click();
    await report(`${id} ${mode}`, { runOnly: ['color-contrast'] });
  }
}

await browser.close();
await app.close();
await rm(folder, { recursive: true });
console.log(faults === 0 ? 'No faults.' : `${faults} faults.`);
process.exitCode = faults === 0 ? 0 : 1;

async function report(look: string, options: RunOptions): Promise<void> {
  await page.waitForFunction(() => document.getAnimations().length === 0);
  const { violations } = await page.evaluate((given) => axe.run(given), options);
  for (const { id, nodes } of violations) {
    for (const node of nodes) console.log(`${look}: ${id}: ${describe(node)}`);
    faults += nodes.length;
  }
}

function describe({ html, any, all, none }: NodeResult): string {
  const reason = [...any, ...all, ...none][0]?.message ?? '';
  return `${html.slice(0, 120)} (${reason})`;
}
