/*
 * Runs the crash reporting against a mocked Sentry and inspects what would be sent. The module
 * keeps its state in module variables, so each test loads a fresh copy through `openReports`.
 */
import type { BrowserOptions } from '@sentry/react';
import { beforeEach, expect, test, vi } from 'vitest';

const reporter = {
  init: vi.fn<(options: BrowserOptions) => void>(),
  captureException: vi.fn(),
  setUser: vi.fn(),
};
// Vitest moves this call above `reporter`, which works because the factory runs only when the
// module under test imports Sentry.
vi.mock('@sentry/react', () => reporter);

beforeEach(() => {
  // Otherwise the promise of an earlier test would remain, and `initCrashReporting` would return
  // early.
  vi.resetModules();
  vi.clearAllMocks();
  vi.stubGlobal('requestAnimationFrame', (paint: () => void) => paint());
});

async function openReports(url: string) {
  // Must precede the import, since the module reads the URL once while loading.
  vi.stubEnv('VITE_CRASH_REPORT_URL', url);
  return import('./crashReports.ts');
}

test('the reporter starts once, and also sends errors from before it was loaded', async () => {
  const { initCrashReporting, reportError } = await openReports('https://key@reports.test/1');
  initCrashReporting();
  initCrashReporting();
  const crash = new Error('kaputt');
  reportError(crash, { url: '/join?token=geheim' });

  // `reportError` returns at once and its report waits for the reporter's promise, hence the
  // polling.
  await expect.poll(() => reporter.captureException).toHaveBeenCalled();
  expect(reporter.init).toHaveBeenCalledOnce();
  expect(reporter.captureException).toHaveBeenCalledWith(crash, { extra: { url: '/join?token=' } });
});

test('reports contain no secrets of an address, and simulators send no reports', async () => {
  const { initCrashReporting } = await openReports('https://key@reports.test/1');
  initCrashReporting();
  await expect.poll(() => reporter.init).toHaveBeenCalled();

  const { beforeSend } = reporter.init.mock.lastCall?.[0] ?? {};
  const event = { type: undefined };
  const cases = [
    ['/?code=geheim&tab=1', '/?code=&tab=1'],
    ['/eltern#geheim', '/eltern#'],
    ['/karten?import=z_geheim', '/karten?import='],
    ['/join?friend=ABCDEF&name=Lena', '/join?friend=&name='],
  ];
  for (const [url, reported] of cases) {
    expect(beforeSend?.({ ...event, request: { url } }, {})).toEqual({
      ...event,
      request: { url: reported },
    });
  }
  expect(beforeSend?.({ ...event, contexts: { device: { simulator: true } } }, {})).toBeNull();
});

test('without a report URL, the reporter is not loaded', async () => {
  const { initCrashReporting, reportError } = await openReports('');
  initCrashReporting();
  reportError(new Error('kaputt'));
  // Loading is asynchronous, so without this pause the check would pass even if the reporter
  // started a moment later.
  await new Promise((done) => setTimeout(done, 20));
  expect(reporter.init).not.toHaveBeenCalled();
});
