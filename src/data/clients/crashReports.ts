import type { Breadcrumb } from '@sentry/react';
import { nextPaint } from '../base/nextPaint.ts';
import { blankSecretsIn } from './blankSecrets.ts';

type Reporter = typeof import('@sentry/react');

declare global {
  /** Sends a test event to the crash reporter, for use in the browser's console. */
  var sendReporterTestEvent: (() => void) | undefined;
}

const REPORT_URL: string = import.meta.env.VITE_CRASH_REPORT_URL ?? '';

/** A promise, so that reports made while the reporter is loading are sent afterwards. */
let reporter: Promise<Reporter> | null = null;

/** Starts the crash reporter, once and only where an address for its reports is set. */
export function initCrashReporting(): void {
  if (reporter || !REPORT_URL) return;
  reporter = nextPaint().then(startReporter);
  reporter.catch((error) => console.warn('initCrashReporting error:', error));
  globalThis.sendReporterTestEvent = () => {
    reportError(new Error('pultino crash reporter: Test-Event: Verbindung erfolgreich!'));
    console.info('Test event sent to the crash reporter');
  };
}

export function reportError(error: unknown, context?: Record<string, unknown>): void {
  tell(({ captureException }) =>
    captureException(error, { extra: context && blankSecretsIn(context) }),
  );
}

export function setReporterUser(userId: string | null): void {
  tell(({ setUser }) => setUser(userId === null ? null : { id: userId }));
}

export function addBreadcrumb(breadcrumb: Breadcrumb): void {
  tell((reporter) => reporter.addBreadcrumb(breadcrumb));
}

/** Calls the reporter once it is loaded, and ignores its failures. */
function tell(action: (reporter: Reporter) => void): void {
  reporter?.then(action).catch(() => {});
}

async function startReporter(): Promise<Reporter> {
  const reporter = await import('@sentry/react');
  reporter.init({
    dsn: REPORT_URL,
    environment: 'production',
    // Only errors are reported. This one sends a message for each visit.
    integrations: (defaults) => defaults.filter(({ name }) => name !== 'BrowserSession'),
    dataCollection: { userInfo: false, cookies: false, httpHeaders: false, httpBodies: [] },
    beforeBreadcrumb({ data, ...breadcrumb }) {
      // Logs and tapped elements may contain names and grades.
      if (/^(console$|ui\.)/.test(breadcrumb.category ?? '')) return null;
      return { ...breadcrumb, data: data && blankSecretsIn(data) };
    },
    beforeSend(event) {
      if (event.contexts?.device?.simulator) return null;
      return { ...event, request: event.request && blankSecretsIn(event.request) };
    },
  });
  return reporter;
}
