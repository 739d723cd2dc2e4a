/** Takes the landing page's pictures from the built app, with demo data and invented friends. */
import { writeFile } from 'node:fs/promises';
import type { Page } from 'playwright-core';
import {
  pageScreenshotPath,
  type ScreenshotDevice,
  themeScreenshotPath,
} from '../src/onboarding/landing/showcase/screenshots.ts';
import { SHOWCASE_PAGES } from '../src/onboarding/landing/showcase/showcasePages.ts';
import { LANDING_THEMES } from '../src/onboarding/landing/themes/landingThemes.ts';
import { birthDateAt, signUpLater } from '../src/testing/wayIn.ts';
import { servedApp } from './bench/serving.ts';
import { launchChromium } from './chromium.ts';
import { addFriendCircle } from './friendCircle.ts';

/** A Thursday, in the second lesson. */
const SCHOOL_DAY = new Date('2027-01-28T09:05:00+01:00');
const QUALITY = 72;

/** At these scales, the pictures are about twice as wide as the landing page shows them. */
const DEVICES = {
  ipad: { width: 1120, height: 840, scale: 1.25, statusBarPx: 0 },
  iphone: { width: 390, height: 844, scale: 1.4, statusBarPx: 40 },
};

await using app = await servedApp();
await using browser = await launchChromium();
await Promise.all([photographDevice('ipad'), photographDevice('iphone')]);

async function photographDevice(device: ScreenshotDevice): Promise<void> {
  const page = await openDemo(device);
  for (const { id } of SHOWCASE_PAGES) {
    if (id === 'socials') continue;
    await photograph(page, device, id === 'heute' ? '/' : `/${id}`, pageScreenshotPath(device, id));
  }
  for (const { id } of LANDING_THEMES) {
    await page.evaluate(storeSettings, { colorTheme: id });
    await photograph(page, device, '/noten', themeScreenshotPath(device, id));
  }

  const pupil = await openDemo(device);
  await joinFriends(pupil);
  await photograph(pupil, device, '/socials', pageScreenshotPath(device, 'socials'));
}

/** Adds an account with friends, because the demo has no ranking and no friends who study. */
async function joinFriends(page: Page): Promise<void> {
  await page.evaluate(storeSettings, { birthDate: birthDateAt(18) });
  await page.goto('/einstellungen?section=profile');
  const email = await signUpLater(page);
  await addFriendCircle(page, email, SCHOOL_DAY);
}

async function openDemo(device: ScreenshotDevice): Promise<Page> {
  const { width, height, scale } = DEVICES[device];
  const page = await browser.newPage({
    baseURL: app.url,
    viewport: { width, height },
    deviceScaleFactor: scale,
    hasTouch: true,
    isMobile: true,
    locale: 'de-DE',
    timezoneId: 'Europe/Berlin',
    reducedMotion: 'reduce',
    serviceWorkers: 'block',
  });
  await page.clock.setFixedTime(SCHOOL_DAY);
  await page.addInitScript(seedRandom);
  await page.goto('/demo');
  await page.waitForURL('/');
  // Removes the demo's banner, but not its data.
  await page.evaluate(() => window.localStorage.removeItem('pultino:demo_mode_started'));
  await page.goto('/socials');
  await page.getByRole('button', { name: 'Ich habe verstanden und stimme zu' }).click();
  await page.getByRole('article').first().waitFor();
  return page;
}

async function photograph(page: Page, device: ScreenshotDevice, path: string, file: string) {
  const { width, height, scale, statusBarPx } = DEVICES[device];
  await page.goto(path);
  // `geometricPrecision` spaces letters as on real devices.
  await page.addStyleTag({
    content: `:root { --safe-top: ${statusBarPx}px !important } * { text-rendering: geometricPrecision !important }`,
  });
  await page.locator('.page-carousel > section:not([inert]) button:visible').nth(2).waitFor();
  await page.locator('#splash').waitFor({ state: 'detached' });
  await page.waitForLoadState('networkidle');
  // After half a second, all animations with which content appears have ended.
  await page.waitForTimeout(500);

  const session = await page.context().newCDPSession(page);
  const { data } = await session.send('Page.captureScreenshot', {
    format: 'webp',
    quality: QUALITY,
    clip: { x: 0, y: 0, width, height, scale },
  });
  await writeFile(`public${file}`, Buffer.from(data, 'base64'));
  console.log(`public${file}`);
}

/** Runs in the page: makes the demo's random data the same on both devices and in every run. */
function seedRandom(): void {
  let state = 20_270_128;
  Math.random = () => {
    state = (state * 48_271) % 2_147_483_647;
    return state / 2_147_483_647;
  };
}

/** Runs in the page. */
function storeSettings(changed: object): Promise<unknown> {
  return new Promise((done, fail) => {
    const opening = indexedDB.open('merkheft');
    opening.onsuccess = () => {
      const writing = opening.result.transaction('settings', 'readwrite');
      const settings = writing.objectStore('settings');
      const reading = settings.get('app');
      reading.onsuccess = () => settings.put({ ...reading.result, ...changed });
      writing.oncomplete = done;
      writing.onerror = () => fail(writing.error);
    };
  });
}
