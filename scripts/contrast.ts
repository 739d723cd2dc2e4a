import { mkdtemp, readFile, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { AxeResults, RunOptions } from 'axe-core';
import type { Page } from 'playwright-core';
import { THEMES_IN_ORDER } from '../src/shell/appearance/themes.ts';
import { openAppPage } from './appPage.ts';
import { buildApp, serveApp } from './appServer.ts';
import { launchChromium } from './chromium.ts';
import { findWeakTexts } from './textContrast.ts';

declare const axe: { run(options: RunOptions): Promise<AxeResults> };

/** If the check finds fewer texts than this on `/kit`, it is broken: the page has far more. */
const LEAST_TEXTS = 150;

const STYLES = [
  { colorStyle: 'normal', cardStyle: 'tinted', bgIntensity: 'medium', coloredBars: 'false' },
  // The strongest colours that the settings allow.
  { colorStyle: 'neon', cardStyle: 'colored', bgIntensity: 'strong', coloredBars: 'true' },
];

// Checks the page that shows all controls: by the rules of axe, and the contrast of every text in
// every theme and mode.
const folder = await mkdtemp(join(tmpdir(), 'pultino-contrast-'));
await buildApp(folder, 'development');
const app = await serveApp({ folder, port: 0 });
const browser = await launchChromium();
let faults = 0;

try {
  await checkRules('phone');
  await checkRules('desktop');
  await checkTexts();
} finally {
  await browser.close();
  await app.close();
  await rm(folder, { recursive: true });
}
console.log(faults === 0 ? 'No faults.' : `${faults} faults.`);
process.exitCode = faults === 0 ? 0 : 1;

async function checkRules(viewport: 'phone' | 'desktop'): Promise<void> {
  const page = await openKit(viewport);
  // Not added as a script element, because the page's content policy allows only its own scripts.
  await page.evaluate(await readFile('node_modules/axe-core/axe.min.js', 'utf8'));
  report(viewport, await findViolations(page));

  for (const name of ['Formular', 'Frage']) {
    await page.getByRole('button', { name }).click();
    report(`${viewport}, ${name}`, await findViolations(page));
    await page.keyboard.press('Escape');
  }
  await page.context().close();
}

async function checkTexts(): Promise<void> {
  const page = await openKit('desktop');
  const height = await page.evaluate(() => document.body.scrollHeight);
  await page.setViewportSize({ width: 1440, height });

  for (const style of STYLES) {
    await choose(page, style);
    for (const theme of ['light', 'dark']) {
      for (const colorTheme of [...THEMES_IN_ORDER.map(({ id }) => id), 'custom']) {
        await choose(page, { theme, colorTheme });
        const { measured, weak } = await findWeakTexts(page);
        if (measured < LEAST_TEXTS) weak.push(`only ${measured} texts were measured`);
        report(`${colorTheme}, ${theme}, ${style.colorStyle}`, weak);
      }
    }
  }
}

async function openKit(viewport: 'phone' | 'desktop'): Promise<Page> {
  // Without animations, everything is in its final position at once.
  const page = await openAppPage(browser, app.url, {
    path: '/kit?animationLevel=minimal',
    viewport,
  });
  await page.getByRole('heading', { name: 'Bausteine' }).waitFor();
  return page;
}

async function choose(page: Page, settings: Record<string, string>): Promise<void> {
  for (const [name, value] of Object.entries(settings)) {
    await page.getByLabel(name, { exact: true }).selectOption(value);
  }
}

async function findViolations(page: Page): Promise<string[]> {
  await page.waitForFunction(() => document.getAnimations().length === 0);
  // The app does not allow zooming on any page.
  const options = { rules: { 'meta-viewport': { enabled: false } } };
  const { violations } = await page.evaluate((given) => axe.run(given), options);
  return violations.flatMap(({ id, nodes }) =>
    nodes.map(({ html }) => `${id}: ${html.slice(0, 120)}`),
  );
}

function report(place: string, found: string[]): void {
  for (const fault of found) console.log(`${place}: ${fault}`);
  faults += found.length;
}
