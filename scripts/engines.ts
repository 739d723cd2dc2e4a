import { mkdtemp, readFile, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { buildApp, serveApp } from './appServer.ts';
import { type EngineBrowser, startFirefox, startWebKit } from './engines/browsers.ts';

const ENGINES = { WebKit: startWebKit, Firefox: startFirefox };

/** The main pages, each with a text that it shows with the data of the demo. */
const PAGES: [path: string, text: string][] = [
  ['/', 'Schnitt'],
  ['/planen', 'Tagesübersicht'],
  ['/noten', 'Meine Fächer'],
  ['/lernen', 'Anstehende Tests'],
  ['/lernen/fokus', 'Fokus-Timer'],
  ['/lernen/statistik', 'Lernzeit & Tagesziel'],
  ['/karteikarten', 'Noch keine Kästen'],
  ['/socials', 'Nutzungsbedingungen'],
  ['/profil', 'Lernwoche'],
  ['/einstellungen', 'Einstellungen'],
];

const TEXT_LIMIT_MS = 60_000;

declare global {
  /** Errors of the page, including those that it wrote to the console. */
  var pageErrors: string[];
}

// Opens the app in the engines of Safari and Firefox. Fails on errors, missing texts and invisible
// buttons.
const folder = await mkdtemp(join(tmpdir(), 'pultino-engines-'));
await buildApp(folder);
const index = join(folder, 'index.html');
const html = await readFile(index, 'utf8');
await writeFile(index, html.replace('<head>', `<head><script>(${collectErrors})()</script>`));
const app = await serveApp({ folder, port: 0 });
let faults = 0;

try {
  for (const [name, start] of Object.entries(ENGINES)) {
    for (const visit of [startSetup, openPages]) {
      const browser = await start();
      await visit(name, browser);
      await browser.close();
    }
  }
} finally {
  await app.close();
  await rm(folder, { recursive: true });
}
console.log(faults === 0 ? 'No faults.' : `${faults} faults.`);
process.exit(faults === 0 ? 0 : 1);

async function openPages(name: string, browser: EngineBrowser): Promise<void> {
  await browser.goTo(`${app.url}/demo`);
  await check(`${name}, demo`, browser, 'Schnitt');
  for (const [path, text] of PAGES) {
    await browser.goTo(app.url + path);
    await check(`${name}, ${path}`, browser, text);
  }
}

async function startSetup(name: string, browser: EngineBrowser): Promise<void> {
  await browser.goTo(app.url);
  for (const label of ['Kostenlos starten', 'Ohne Konto starten', 'Ohne Konto weiter']) {
    await check(`${name}, before "${label}"`, browser, label);
    await browser.run(press, label);
  }
  await check(`${name}, setup`, browser, 'Wie heißt du');
}

/** Waits for the text, and prints what is wrong with the page. */
async function check(place: string, browser: EngineBrowser, text: string): Promise<void> {
  const deadline = Date.now() + TEXT_LIMIT_MS;
  let isThere = await browser.run(showsText, text);
  while (!isThere && Date.now() < deadline) {
    await new Promise((resolve) => setTimeout(resolve, 100));
    isThere = await browser.run(showsText, text);
  }
  const found = await browser.run(findFaults);
  if (!isThere) found.push(`"${text}" does not appear`);
  for (const fault of found) console.log(`${place}: ${fault}`);
  faults += found.length;
}

// All functions below run in the page, and can use nothing from outside.

function collectErrors(): void {
  globalThis.pageErrors = [];
  addEventListener(
    'error',
    ({ message, target }) => {
      if (message !== undefined) return pageErrors.push(message);
      const { ownerDocument, outerHTML } = target as HTMLElement;
      // Firefox also reports files that the previous page was still loading when it was left.
      if (ownerDocument === document) pageErrors.push(`${outerHTML} did not load`);
    },
    true,
  );
  addEventListener('unhandledrejection', ({ reason }) => pageErrors.push(String(reason)));
  console.error = (...texts) => pageErrors.push(texts.join(' '));
}

function showsText(text: string): boolean {
  return document.getElementById('root')?.textContent.includes(text) ?? false;
}

function press(label: string): void {
  const buttons = [...document.querySelectorAll('button')];
  buttons.find(({ textContent }) => textContent.includes(label))?.click();
}

function findFaults(): string[] {
  const buttons = [...document.querySelectorAll<HTMLElement>('.btn.primary')];
  const invisible = buttons.filter((button) => {
    const { backgroundColor, backgroundImage } = getComputedStyle(button);
    return backgroundColor === 'rgba(0, 0, 0, 0)' && backgroundImage === 'none';
  });
  return [
    ...pageErrors.splice(0),
    ...invisible.map(({ textContent }) => `the button "${textContent}" has no background`),
  ];
}
