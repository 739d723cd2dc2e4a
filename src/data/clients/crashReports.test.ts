import type { BrowserOptions } from '@sentry/react';
import { beforeEach, expect, test, vi } from 'vitest';

const reporter = {
  init: vi.fn<(options: BrowserOptions) => void>(),
  captureException: vi.fn(),
  setUser: vi.fn(),
  browserTracingIntegration: vi.fn(),
  breadcrumbsIntegration: vi.fn(),
};
vi.mock('@sentry/react', () => reporter);

beforeEach(() => {
  vi.resetModules();
  vi.clearAllMocks();
  vi.stubGlobal('requestAnimationFrame', (paint: () => void) => paint());
});

async function openReports(url: string) {
  vi.stubEnv('VITE_CRASH_REPORT_URL', url);
  return import('./crashReports.ts');
}

test('the reporter starts once, and also sends errors from before it was loaded', async () => {
  const { initCrashReporting, reportError } = await openReports('https://key@reports.test/1');
  initCrashReporting();
  initCrashReporting();
  const crash = new Error('kaputt');
  reportError(crash, { url: '/join?token=geheim' });

  await expect.poll(() => reporter.captureException).toHaveBeenCalled();
  expect(reporter.init).toHaveBeenCalledOnce();
  expect(reporter.captureException).toHaveBeenCalledWith(crash, { extra: { url: '/join?token=' } });
});

test('reports contain no one-time codes, and simulators send no reports', async () => {
  const { initCrashReporting } = await openReports('https://key@reports.test/1');
  initCrashReporting();
  await expect.poll(() => reporter.init).toHaveBeenCalled();

  const { beforeSend } = reporter.init.mock.lastCall?.[0] ?? {};
  const event = { type: undefined, request: { url: 'https://app.test/?code=geheim' } };
  expect(beforeSend?.(event, {})).toMatchObject({ request: { url: 'https://app.test/?code=' } });
  expect(beforeSend?.({ ...event, contexts: { device: { simulator: true } } }, {})).toBeNull();
});

test('without a report URL, the reporter is not loaded', async () => {
  const { initCrashReporting, reportError } = await openReports('');
  initCrashReporting();
  reportError(new Error('kaputt'));
  await new Promise((done) => setTimeout(done, 20));
  expect(reporter.init).not.toHaveBeenCalled();
});
