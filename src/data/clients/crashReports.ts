import type { Breadcrumb } from '@sentry/react';
import { nextPaint } from '../base/nextPaint.ts';
import { BACKEND_URL } from './backend.ts';
import { blankSecrets, blankSecretsIn } from './blankSecrets.ts';

type Reporter = typeof import('@sentry/react');

declare global {
  /** Sends a test event to the crash reporter, for use in the browser's console. */
  var sendReporterTestEvent: (() => void) | undefined;
}

const REPORT_URL: string = import.meta.env.VITE_CRASH_REPORT_URL ?? '';
const PUBLIC_DOMAIN: string = import.meta.env.VITE_PUBLIC_DOMAIN;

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
    integrations: [reporter.browserTracingIntegration()],
    tracesSampleRate: 0.2,
    tracePropagationTargets: ['localhost', secureHostsOf(PUBLIC_DOMAIN), ...backendHosts()],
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
    beforeSendSpan: (span) => ({
      ...span,
      name: blankSecrets(span.name),
      attributes: blankSecretsIn(span.attributes),
    }),
  });
  return reporter;
}

function backendHosts(): RegExp[] {
  if (!BACKEND_URL) return [];
  return [secureHostsOf(new URL(BACKEND_URL).hostname.split('.').slice(-2).join('.'))];
}

/** Matches URLs of the domain and its subdomains, except those of the backend's functions. */
function secureHostsOf(domain: string): RegExp {
  return new RegExp(`^https://([^/]+\\.)?${domain.replaceAll('.', '\\.')}/(?!functions/)`);
}
