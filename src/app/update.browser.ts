import { cp, mkdtemp, readdir, readFile, rename, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Browser, Page } from 'playwright-core';
import { afterAll, beforeAll, expect, inject, test } from 'vitest';
import { serviceWorkerActivated } from '#/testing/browser.ts';
import { openAppPage } from '../../scripts/appPage.ts';
import { serveApp } from '../../scripts/appServer.ts';
import { launchChromium } from '../../scripts/chromium.ts';
import { inlineScriptHashes } from '../../scripts/contentPolicy.ts';

let folder: string;
let browser: Browser;
let app: Awaited<ReturnType<typeof serveApp>>;

beforeAll(async () => {
  folder = await mkdtemp(join(tmpdir(), 'pultino-'));
  await cp(inject('appFolder'), folder, { recursive: true });
  [browser, app] = await Promise.all([launchChromium(), serveApp({ folder, port: 0 })]);
});
afterAll(async () => {
  await browser?.close();
  await app?.close();
  await rm(folder, { recursive: true });
});

test('a new release is installed only once all its files are uploaded', async () => {
  const page = await openAppPage(browser, app.url, { data: 'full', serviceWorkers: 'allow' });
  await serviceWorkerActivated(page);
  const [current] = await keptReleases(page);

  const finishCopying = await beginCopying(current.replace('app-', ''));
  expect(await stateOfUpdate(page)).toBe('redundant');
  expect(await keptReleases(page)).toEqual([current]);
  await page.reload();
  await page.getByRole('heading').first().waitFor();

  await finishCopying();
  expect(await stateOfUpdate(page)).toBe('installed');
  expect(await keptReleases(page)).toEqual([current, 'app-next']);
  await page.reload();
  await page.getByRole('heading').first().waitFor();
});

const keptReleases = (page: Page) => page.evaluate(() => caches.keys());

/** Checks for an update, and returns the state that the new service worker reaches first. */
function stateOfUpdate(page: Page): Promise<string | undefined> {
  return page.evaluate(async () => {
    const registration = await navigator.serviceWorker.ready;
    await registration.update();
    const worker = registration.installing;
    await new Promise((done) => worker?.addEventListener('statechange', done, { once: true }));
    return worker?.state;
  });
}

/** Updates the hashes by which the page allows its inline scripts. */
function withOwnHashes(page: string, before: string): string {
  const hashes = inlineScriptHashes(page);
  return inlineScriptHashes(before).reduce(
    (text, hash, index) => text.replace(hash, hashes[index]),
    page,
  );
}

/** Changes the files to the next release. The returned function adds its missing main script. */
async function beginCopying(version: string): Promise<() => Promise<void>> {
  const files = (await readdir(folder, { recursive: true })).filter((file) =>
    /\.(js|html)$/.test(file),
  );
  const script = files.find((file) => /^assets\/app-/.test(file)) ?? expect.fail('no script');
  const next = script.replace('.js', '-next.js');
  for (const file of files) {
    const text = await readFile(join(folder, file), 'utf8');
    const changed = text
      .replaceAll(script.replace('assets/', ''), next.replace('assets/', ''))
      .replaceAll(version, 'next');
    if (changed !== text) await writeFile(join(folder, file), withOwnHashes(changed, text));
  }
  return () => rename(join(folder, script), join(folder, next));
}
