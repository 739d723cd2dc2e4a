import * as v from 'valibot';
import { errorAnswer, type FunctionContext } from '../context.ts';
import { ModelFailure } from './model.ts';

const MAX_BODY_BYTES = 20 * 1024 * 1024;

export const NO_ANSWER = 'Die KI antwortet gerade nicht. Versuch es gleich noch einmal.';

const ENOUGH_TODAY = 'Für heute ist das genug. Morgen geht es weiter.';

/** Status and message for each refusal of the procedures `admit_ai_order` and `admit_speech`. */
export const REFUSALS = {
  switched_off: [403, 'Diese KI-Funktion ist gerade abgeschaltet.'],
  too_young: [403, 'Die KI ist erst ab 13 erlaubt.'],
  no_consent: [403, 'Dafür müssen deine Eltern erst zustimmen.'],
  used_up: [429, 'Dein KI-Kontingent ist aufgebraucht.'],
  enough_today: [429, ENOUGH_TODAY],
} as const;

interface Admission {
  refusal: keyof typeof REFUSALS | null;
  use_id: number | null;
}

/** The AI feature that a request uses, and how it is answered once the checks have admitted it. */
interface AiOrder {
  /** The feature's name in the usage statistics, and the name of the flag that switches it off. */
  feature: `ai_${'assistant' | 'cards' | 'grade' | 'homework' | 'schedule' | 'scribble' | 'test'}`;
  /** Whether the request uses no quota. */
  isFree?: boolean;
  /** Throws when the model fails. A stream that fails after it has begun calls `fail` itself. */
  answer(fail: (cause: unknown) => Promise<void>): Promise<Response>;
}

/**
 * The checks that all AI functions share: sign-in, size and shape, then flag, age, consent and
 * quota. Counts the use before it calls the model, and deletes the count if the call fails.
 */
export async function handleAiOrder<Body>(
  request: Request,
  { userId, admin }: FunctionContext,
  schema: v.GenericSchema<unknown, Body>,
  orderOf: (body: Body) => AiOrder,
): Promise<Response> {
  if (!userId) return errorAnswer(401, 'Nicht angemeldet.');
  const body = await readBody(request, schema);
  if (body instanceof Response) return body;

  const { feature, isFree = false, answer } = orderOf(body);
  const { data: admission } = await admin
    .rpc('admit_ai_order', { p_user: userId, p_feature: feature, p_is_free: isFree })
    .single<Admission>()
    .throwOnError();
  if (admission.refusal) {
    const [status, message] = REFUSALS[admission.refusal];
    return errorAnswer(status, message);
  }

  async function fail(cause: unknown): Promise<void> {
    logModelFailure(feature, cause);
    if (admission.use_id === null) return;
    const { error } = await admin.from('ai_uses').delete().eq('id', admission.use_id);
    if (error) console.error(`Use ${admission.use_id} was not given back:`, error.message);
  }

  try {
    return await answer(fail);
  } catch (cause) {
    await fail(cause);
    return errorAnswer(502, NO_ANSWER);
  }
}

/** The body if it fits the schema, otherwise the error response. */
export async function readBody<Body>(
  request: Request,
  schema: v.GenericSchema<unknown, Body>,
): Promise<Body | Response> {
  const isAnnouncedTooLarge = Number(request.headers.get('content-length')) > MAX_BODY_BYTES;
  const bytes = isAnnouncedTooLarge ? null : await request.arrayBuffer();
  if (!bytes || bytes.byteLength > MAX_BODY_BYTES) {
    return errorAnswer(413, 'Die Dateien sind zu groß. Versuch es mit weniger Seiten.');
  }
  const body = v.safeParse(schema, await new Response(bytes).json().catch(() => null));
  return body.success ? body.output : errorAnswer(400, 'Die Anfrage war unvollständig.');
}

export function logModelFailure(source: string, cause: unknown): void {
  // The message of a parser's error quotes what it could not read, which may be the pupil's text.
  const kind = cause instanceof Error ? cause.name : 'Unknown failure';
  console.error(`${source} failed:`, cause instanceof ModelFailure ? cause.message : kind);
}
