import { test } from 'vitest';
import { openApp } from '#/testing/browser.ts';

test('a refused version stays blocked without a network, until it is supported again', async () => {
  const page = await openApp({ data: 'full', serviceWorkers: 'allow' });
  const planner = page.getByRole('navigation', { name: 'Hauptseiten' });
  const update = page.getByRole('alertdialog', { name: 'Zeit für ein Update' });
  await planner.waitFor();

  const policy = '**/rest/v1/app_version_policy*';
  const title = 'Zeit für ein Update';
  await page.route(policy, (route) =>
    route.fulfill({ json: [{ id: 1, min_version: '9', title }] }),
  );
  await page.reload();
  await update.waitFor();
  await page.keyboard.press('Escape');
  await planner.waitFor({ state: 'detached' });

  await page.unroute(policy);
  await page.route(policy, (route) => route.abort());
  await page.reload();
  // The title in the policy cannot be loaded, so the dialog has its default title.
  await page.getByRole('alertdialog', { name: 'pultino aktualisieren' }).waitFor();

  await page.unroute(policy);
  await page.reload();
  await planner.waitFor();
});

test('closing the preview that `force_update=1` opens never leads to another site, whatever the path', async () => {
  const page = await openApp({ serviceWorkers: 'allow' });
  const { origin } = new URL(page.url());
  await page.goto(`${origin}//other.test/?force_update=1&x=1`);
  await page.getByRole('button', { name: 'App jetzt neu laden' }).click();
  await page.waitForURL(`${origin}//other.test/?x=1`);
});
