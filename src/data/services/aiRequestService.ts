import * as v from 'valibot';
import { BACKEND_KEY, BACKEND_URL, isBackendConfigured } from '../clients/backend.ts';
import { NO_CONNECTION } from '../clients/connectionFailure.ts';
import { logEvent } from '../clients/eventLog.ts';
import type { AiFeatureKey } from '../model/settings.ts';
import { refreshAiQuota } from './aiQuotaService.ts';
import { fetchFeatureFlags } from './featureFlagService.ts';
import { currentSession } from './signedInService.ts';

/** Long enough for several photos on a slow connection, and for a long answer. */
const SILENCE_LIMIT_MS = 180_000;

const RefusalSchema = v.object({ error: v.pipe(v.string(), v.nonEmpty()) });

type AiFunction =
  'ai-assistant' | 'ai-cards' | 'ai-grade' | 'ai-homework' | 'ai-schedule' | 'ai-test';

export interface AiRequestOptions {
  /** Shown when the function fails without an error message of its own. */
  failureText: string;
  /** Replaces the usual message for a lost connection. */
  offlineText?: string;
  /** Replaces "Nicht angemeldet." */
  signedOutText?: string;
  /** The source under which failures are logged; without one, they are not logged. */
  logSource?: string;
}

export function requireAiBackend(): void {
  if (!isBackendConfigured) {
    throw new Error('Die KI ist hier nicht eingerichtet.');
  }
}

/** Fails with `offText` unless the feature is known to be switched on by the operators. */
export async function requireAiFeature(feature: AiFeatureKey, offText: string): Promise<void> {
  const flags = await fetchFeatureFlags();
  if (!flags.ai[feature]) throw new Error(offText);
}

/**
 * Returns the JSON response of an AI function, which the caller has to check; null when it is not
 * JSON. Call this only after the pupil has consented (`checkConsent`).
 */
export async function requestAi(
  name: AiFunction,
  body: object,
  options: AiRequestOptions,
): Promise<unknown> {
  const signal = AbortSignal.timeout(SILENCE_LIMIT_MS);
  const response = await post(name, body, 'application/json', options, signal);
  return response.json().catch(() => null);
}

/** The successful response of an AI function: JSON, or a stream for `readAiEvents`. */
export async function requestAiStream(
  name: AiFunction,
  body: object,
  options: AiRequestOptions,
): Promise<Response> {
  const waiting = new AbortController();
  const limit = setTimeout(() => waiting.abort(), SILENCE_LIMIT_MS);
  try {
    return await post(name, body, 'text/event-stream', options, waiting.signal);
  } finally {
    // The limit is only for the start of the response. `nextChunk` limits later pauses.
    clearTimeout(limit);
  }
}

/**
 * Yields the JSON of each complete `data:` line. Skips other lines and broken JSON. A stream that
 * falls silent ends.
 */
export async function* readAiEvents(stream: ReadableStream<Uint8Array>): AsyncGenerator<unknown> {
  const reader = stream.getReader();
  const decoder = new TextDecoder();
  let unfinished = '';
  try {
    for (let chunk = await nextChunk(reader); !chunk.done; chunk = await nextChunk(reader)) {
      const lines = (unfinished + decoder.decode(chunk.value, { stream: true })).split('\n');
      unfinished = lines.pop() ?? '';
      yield* lines.flatMap(eventsOfLine);
    }
  } finally {
    // The backend counted the request at its start, and takes that back if the model fails later.
    void refreshAiQuota();
  }
}

async function nextChunk(reader: ReadableStreamDefaultReader<Uint8Array>) {
  const limit = setTimeout(() => void reader.cancel(), SILENCE_LIMIT_MS);
  try {
    return await reader.read();
  } finally {
    clearTimeout(limit);
  }
}

async function post(
  name: AiFunction,
  body: object,
  accept: string,
  options: AiRequestOptions,
  signal: AbortSignal,
): Promise<Response> {
  const token = await accessToken(options);
  const response = await fetch(`${BACKEND_URL}/functions/v1/${name}`, {
    method: 'POST',
    headers: {
      'Content-Type': 'application/json',
      Accept: accept,
      apikey: BACKEND_KEY,
      Authorization: `Bearer ${token}`,
    },
    body: JSON.stringify(body),
    signal,
  }).catch(() => null);
  void refreshAiQuota();
  if (response?.ok) return response;

  const message = await failureMessage(response, options);
  if (options.logSource) logEvent('error', options.logSource, message);
  throw new Error(message);
}

async function accessToken(options: AiRequestOptions): Promise<string> {
  const { offlineText = NO_CONNECTION, signedOutText = 'Nicht angemeldet.' } = options;
  const session = await currentSession().catch((cause) => {
    throw new Error(offlineText, { cause });
  });
  if (session) return session.access_token;
  throw new Error(signedOutText);
}

async function failureMessage(response: Response | null, options: AiRequestOptions) {
  if (!response) return options.offlineText ?? NO_CONNECTION;
  const answer: unknown = await response.json().catch(() => null);
  return v.is(RefusalSchema, answer) ? answer.error : options.failureText;
}

function eventsOfLine(line: string): unknown[] {
  const text = line.trim();
  if (!text.startsWith('data:')) return [];
  try {
    return [JSON.parse(text.slice('data:'.length))];
  } catch {
    return [];
  }
}
