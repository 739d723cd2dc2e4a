/**
 * This script is part of the page's HTML and loads the app's code. A new visitor first sees the
 * prerendered first screen of the landing page, which the loaded code then takes over.
 */
import { storedKeys } from '#/data/device/deviceStorage.ts';

export interface PageFiles {
  /** The main script, and all that it loads next. */
  scripts: string[];
  sheets: string[];
}

declare global {
  /** Repeats a click that came before the landing page could respond. */
  var repeatEarlyTap: (() => void) | undefined;
}

declare const FIRST_SCREEN: { html: string; colors: Record<string, string> };
declare const VISIT_FILES: PageFiles;
declare const APP_FILES: PageFiles;

/** The longest wait for the first paint, for browsers that don't report it. */
const LONGEST_PAINT_MS = 2000;

const root = document.getElementById('root');
if (root && isFirstVisit()) void startVisit(root);
else loadScripts(APP_FILES.scripts);

/** False for visitors who may have a setup, an invite or a login: they need the app at once. */
function isFirstVisit(): boolean {
  const { pathname, search, hash } = location;
  // Only `utm_` parameters are harmless: any other may belong to an invite or a sign-in.
  const isPlain = [...new URLSearchParams(search).keys()].every((key) => key.startsWith('utm_'));
  if (globalThis.PultinoSplash || pathname !== '/' || hash !== '' || !isPlain) return false;
  return !document.cookie.includes('pultino_') && storedKeys().length === 0;
}

async function startVisit(root: HTMLElement): Promise<void> {
  await Promise.all(VISIT_FILES.sheets.map(loadSheet));
  const page = document.documentElement;
  page.dataset.mode = 'light';
  page.classList.add('landing-active');
  for (const [name, value] of Object.entries(FIRST_SCREEN.colors)) {
    page.style.setProperty(name, value);
  }
  root.innerHTML = FIRST_SCREEN.html;
  noteEarlyTaps(root);
  // Loading the scripts earlier would delay the first screen.
  await firstPaint();
  loadScripts(VISIT_FILES.scripts);
}

/** Also resolves when the style sheet cannot be loaded, because the page is readable without it. */
function loadSheet(href: string): Promise<unknown> {
  const sheet = Object.assign(document.createElement('link'), { rel: 'stylesheet', href });
  document.head.append(sheet);
  return new Promise((done) => {
    sheet.onload = done;
    sheet.onerror = done;
  });
}

function firstPaint(): Promise<void> {
  return new Promise((done) => {
    new PerformanceObserver((paints) => {
      if (paints.getEntriesByName('first-contentful-paint').length > 0) done();
    }).observe({ type: 'paint', buffered: true });
    setTimeout(done, LONGEST_PAINT_MS);
  });
}

function loadScripts([main, ...others]: string[]): void {
  preload(others);
  const script = Object.assign(document.createElement('script'), { type: 'module', src: main });
  document.head.append(script);
}

function preload(scripts: string[]): void {
  for (const href of scripts) {
    const link = Object.assign(document.createElement('link'), { rel: 'modulepreload', href });
    document.head.append(link);
  }
}

function noteEarlyTaps(root: HTMLElement): void {
  let tapped: HTMLButtonElement | null = null;
  function note({ target }: Event) {
    tapped?.removeAttribute('aria-busy');
    tapped = target instanceof Element ? target.closest('button') : null;
    if (!tapped) return;
    tapped.ariaBusy = 'true';
    // The visitor now waits for the code of the landing page, and usually also for that of the app.
    loadScripts(VISIT_FILES.scripts);
    preload(APP_FILES.scripts);
  }

  root.addEventListener('click', note);
  globalThis.repeatEarlyTap = () => {
    root.removeEventListener('click', note);
    tapped?.removeAttribute('aria-busy');
    tapped?.click();
  };
}
