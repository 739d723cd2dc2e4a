import { expect, test } from 'vitest';
import { openApp } from '#/testing/browser.ts';
import { BUILTIN_LEGAL_TEXTS } from './useLegalTexts.ts';

test('a visitor reads the imprint, and the build serves the same texts to installed apps', async () => {
  const page = await openApp({ path: '/impressum' });
  await page.getByRole('heading', { name: 'Anbieter' }).waitFor();
  expect(await (await page.request.get('/legal.json')).json()).toEqual(BUILTIN_LEGAL_TEXTS);
});
