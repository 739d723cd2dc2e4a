import { strict as assert } from 'node:assert';
import { cpSync, mkdtempSync, rmSync } from 'node:fs';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { basename, join } from 'node:path';
import type { Browser, Page } from 'playwright-core';
import { startTestBackend, type TestBackend } from '../../backend/testing/startTestBackend.ts';
import * as pupil from '../../src/testing/wayIn.ts';
import { openAppPage } from '../appPage.ts';
import { buildApp, servePages } from '../appServer.ts';
import { launchChromium } from '../chromium.ts';

const NEW_ADDRESS = 'neu@pultino.example';
/** An update copies these files last, in this order, when the code that they load is there. */
const LAST_FILES = ['index.html', 'sw.js'];

/** What the page's content security policy has blocked. */
const blocked: string[] = [];

/** Tries the built app on its own host, with the backend and other services at other addresses. */
export async function rehearseApp(): Promise<void> {
  const folder = mkdtempSync(join(tmpdir(), 'pultino-rehearsal-'));
  const [host, update] = [join(folder, 'host'), join(folder, 'update')];
  const backend = await startTestBackend();
  const services = await startServices();
  const settings = {
    VITE_BACKEND_URL: backend.url,
    VITE_BACKEND_KEY: backend.anonKey,
    VITE_HOLIDAY_SERVICE_URL: services.url,
    VITE_CRASH_REPORT_URL: `${services.url.replace('//', '//key@')}/1`,
  };
  await buildApp(host, 'production', settings);
  await buildApp(update, 'production', { ...settings, VITE_SUPPORT_EMAIL: NEW_ADDRESS });
  const pages = await servePages(host, 0);
  const browser = await launchChromium();

  try {
    const phone = await openPage(browser, pages.url);
    const email = await signUp(phone, backend);
    console.log('App: a pupil signs up, confirms the address and sets up a planner.');

    const laptop = await openPage(browser, pages.url);
    await pupil.signIn(laptop, email);
    await pupil.plannerOf(laptop).waitFor();
    await renewSession(laptop, backend);
    console.log('App: the pupil signs in on a second device and stays signed in.');

    await phone.evaluate(() => globalThis.sendReporterTestEvent?.());
    await services.received('/SchoolHolidays', '/api/1/envelope/');
    console.log('App: the page reaches the holiday service and the crash reports.');

    await updateUnder(phone, () => {
      const filter = (file: string) => !LAST_FILES.includes(basename(file));
      cpSync(update, host, { recursive: true, filter });
      for (const name of LAST_FILES) cpSync(join(update, name), join(host, name));
    });
    console.log(
      'App: a tab that is open during an update goes on, and then shows the new release.',
    );
    assert.deepEqual(blocked, []);
  } finally {
    await browser.close();
    await pages.close();
    await backend.close();
    services.close();
    rmSync(folder, { recursive: true });
  }
}

async function openPage(browser: Browser, url: string): Promise<Page> {
  const page = await openAppPage(browser, url, { reducedMotion: 'reduce' });
  page.on('console', (message) => {
    if (message.text().includes('Content Security Policy')) blocked.push(message.text());
  });
  return page;
}

async function signUp(page: Page, backend: TestBackend): Promise<string> {
  await backend.dev('sign-up', { confirm: true });
  const email = await pupil.enterNewAccount(page);
  await page.getByText('Bitte bestätige zuerst die E-Mail').waitFor();
  const mails = await backend.dev<{ to: string; link: string }[]>('outbox');
  const mail = mails.find(({ to }) => to === email);
  assert(mail, 'no mail to confirm the address');
  await page.goto(mail.link);
  await pupil.answerSetup(page, ['Biologie']);
  await pupil.finishSetup(page);
  return email;
}

/** Makes the session expire, as after an hour, and checks that the page renews it. */
async function renewSession(page: Page, backend: TestBackend): Promise<void> {
  await page.evaluate(() => {
    const session = JSON.parse(window.localStorage['pultino:session']);
    window.localStorage['pultino:session'] = JSON.stringify({ ...session, expires_at: 1 });
  });
  await page.reload();
  await page.waitForFunction(
    () => JSON.parse(window.localStorage['pultino:session'] ?? '{}').expires_at > 1,
  );
  const renewals = await backend.dev<{ query: object }[]>('requests?target=auth/token');
  assert(
    renewals.some(({ query }) => 'grant_type' in query && query.grant_type === 'refresh_token'),
  );
  await pupil.plannerOf(page).waitFor();
}

async function updateUnder(page: Page, copyUpdate: () => void): Promise<void> {
  await page.evaluate(() => navigator.serviceWorker.ready);
  copyUpdate();
  await page.evaluate(async () => {
    const registration = await navigator.serviceWorker.ready;
    const isTaken = new Promise((done) =>
      navigator.serviceWorker.addEventListener('controllerchange', done, { once: true }),
    );
    await registration.update();
    await isTaken;
  });
  // The code of the settings is loaded only when they are opened: here, after the update.
  await page.getByRole('link', { name: 'Einstellungen' }).click();
  await page.getByRole('heading', { name: 'Einstellungen' }).first().waitFor();
  await page.goto('/impressum');
  await page.getByText(NEW_ADDRESS).first().waitFor();
}

/** Imitates a holiday service without holidays, and a service that receives crash reports. */
async function startServices() {
  const paths = new Set<string>();
  const server = createServer((request, response) => {
    paths.add(request.url?.split('?')[0] ?? '');
    response.setHeader('access-control-allow-origin', '*').end('[]');
  }).listen(0, '127.0.0.1');
  await new Promise((done) => server.once('listening', done));
  return {
    url: `http://127.0.0.1:${(server.address() as AddressInfo).port}`,
    async received(...expected: string[]) {
      for (const path of expected) {
        for (let tries = 0; !paths.has(path) && tries < 100; tries++) {
          await new Promise((done) => setTimeout(done, 100));
        }
        assert(paths.has(path), `${path} was not requested`);
      }
    },
    close: () => void server.close(),
  };
}
