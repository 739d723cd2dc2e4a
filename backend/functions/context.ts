import type { SupabaseClient } from '@supabase/supabase-js';
import type { AiModel } from './ai/model.ts';
import type { GoogleSettings } from './google/googleApi.ts';

/**
 * `backend/functions/<name>.ts` exports its handler as `handle`. It runs unchanged on the hosted
 * and on the local backend, so it takes everything that differs between them from its context.
 */
export type FunctionHandler = (request: Request, context: FunctionContext) => Promise<Response>;

export interface FunctionContext {
  /** The user of the verified token; null when signed out. */
  userId: string | null;
  /** The caller may run scheduled jobs: it has sent `JOB_SECRET`, or locally the service key. */
  isService: boolean;
  /** The caller has sent the service key, which also gives full access to the database. */
  isOperator: boolean;
  /** Not restricted by row security. */
  admin: SupabaseClient;
  /** Address of the app, without a slash at the end. */
  appUrl: string;
  /** Who is told of new schools; absent for nobody. */
  operatorEmail?: string;
  send(message: Message): Promise<void>;
  /** The language model. On the hosted backend, environment variables configure it. */
  ai: AiModel;
  /** On the hosted backend, these are environment variables. */
  google: GoogleSettings;
  /** The service that lists the school holidays; without an address, the backend knows none. */
  holidayServiceUrl?: string;
  /** Where a proposed school is, or null when a person has to check whether it exists. */
  findSchool(school: ProposedSchool): Promise<SchoolPlace | null>;
}

interface ProposedSchool {
  name: string;
  city: string | null;
  postal_code: string | null;
}

interface SchoolPlace {
  latitude: number;
  longitude: number;
}

export type Message =
  { kind: 'mail'; to: string; subject: string; text: string; link?: string } | PushMessage;

export interface PushMessage {
  kind: 'push';
  userId: string;
  endpoint: string;
  /** The subscription's keys, if the sender has already read them. */
  keys?: { p256dh: string; auth: string };
  payload: PushPayload;
  /** How long the push service keeps the message for an offline device; by default half a day. */
  ttlSeconds?: number;
}

/** What the app's service worker shows. */
export interface PushPayload {
  title: string;
  body?: string;
  tag?: string;
  renotify?: boolean;
  vibrate?: number[];
  /** A path of the app. */
  url?: string;
  data?: Record<string, unknown>;
  requireInteraction?: boolean;
}

/** An error whose message the app can show unchanged. */
export function errorAnswer(status: number, message: string): Response {
  return Response.json({ error: message }, { status });
}

/** The response to an error that the function did not expect. */
export function failureAnswer(): Response {
  return errorAnswer(500, 'Das hat gerade nicht geklappt. Bitte versuch es später noch einmal.');
}
