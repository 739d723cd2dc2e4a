import { beforeEach, expect, test, vi } from 'vitest';

/** The page as it is when the script runs, on the given host and device. */
async function openPage({ host = 'planer.schule.test', isAppUser = false, isStandalone = false }) {
  vi.resetModules();
  vi.useFakeTimers();
  localStorage.clear();
  if (isAppUser) localStorage.setItem('merkheft:is_app_user', '1');
  vi.stubGlobal('location', { hostname: host });
  vi.stubGlobal('matchMedia', () => ({ matches: isStandalone }));
  vi.stubGlobal('PultinoSplash', undefined);
  document.body.innerHTML = '<div id="splash"><div id="splash-stage"></div></div>';
  await import('./splash.ts');
}

const splash = () => document.getElementById('splash');

beforeEach(() => vi.unstubAllGlobals());

test.each([
  ['a pupil on an unknown host', { isAppUser: true }, true],
  ['a new visitor on an unknown host', {}, false],
  ['a browser tab on an app host', { host: 'app.schule.test' }, true],
  ['the installed web app', { isStandalone: true }, true],
  ['a pupil on the marketing site', { host: 'www.pultino.example', isAppUser: true }, false],
  ['the marketing site as installed app', { host: 'pultino.example', isStandalone: true }, false],
])('the splash is shown for %s: %s', async (_visitor, page, isShown) => {
  await openPage(page);
  expect(splash() !== null).toBe(isShown);
  expect(globalThis.PultinoSplash !== undefined).toBe(isShown);
});

test('the intro plays for 850 ms, then the splash fades and goes', async () => {
  await openPage({ isAppUser: true });
  await vi.advanceTimersByTimeAsync(100);
  globalThis.PultinoSplash?.hide();
  globalThis.PultinoSplash?.hide();

  await vi.advanceTimersByTimeAsync(749);
  expect(splash()?.dataset.hidden).toBeUndefined();
  await vi.advanceTimersByTimeAsync(1);
  expect(splash()?.dataset.hidden).toBe('');
  await vi.advanceTimersByTimeAsync(340);
  expect(splash()).toBeNull();
});

test('the splash starts to fade after nine seconds at the latest', async () => {
  await openPage({ isAppUser: true });
  await vi.advanceTimersByTimeAsync(8999);
  expect(splash()?.dataset.hidden).toBeUndefined();
  await vi.advanceTimersByTimeAsync(2);
  expect(splash()?.dataset.hidden).toBe('');
});
