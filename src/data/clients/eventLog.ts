import { openBackend, type ProcedureArgs } from './backend.ts';
import { blankSecretsIn } from './blankSecrets.ts';
import { addBreadcrumb } from './crashReports.ts';

type EventLevel = 'error' | 'warn' | 'info' | 'debug';

const BREADCRUMB_LEVELS = { error: 'error', warn: 'warning', info: 'info', debug: 'info' } as const;

/**
 * Tells the operators what went wrong, or how much a feature is used. Never fails and never makes
 * the caller wait.
 */
export function logEvent(
  level: EventLevel,
  source: string,
  message: string,
  data?: Record<string, unknown>,
): void {
  const meta = data && blankSecretsIn(data);
  addBreadcrumb({ category: source, message, level: BREADCRUMB_LEVELS[level], data: meta });
  void sendEvent({ p_level: level, p_source: source, p_message: message, p_meta: meta ?? null });
}

async function sendEvent(event: ProcedureArgs<'log_app_event'>): Promise<void> {
  try {
    const backend = await openBackend();
    const answer = await backend?.rpc('log_app_event', event);
    if (answer?.error) console.warn('logEvent error:', answer.error.message);
  } catch (error) {
    console.warn('logEvent error:', error);
  }
}
