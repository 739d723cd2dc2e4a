import * as v from 'valibot';
import { FilledTextSchema } from './ai/fields.ts';
import { ENOUGH_TODAY, logModelFailure, NO_ANSWER, readBody } from './ai/order.ts';
import { errorAnswer, type FunctionContext } from './context.ts';

const RequestSchema = v.object({
  /** One side of a card. The device reads longer texts with its own voice. */
  text: v.pipe(FilledTextSchema, v.maxLength(500)),
  lang: v.picklist(['en-GB', 'fr-FR']),
});

/** Devices keep what they have read aloud, so this is far more than a pupil can learn in a day. */
const MAX_PER_DAY = 1000;

/** Reads a text aloud. Requires only a sign-in, and checks no flag, age or quota. */
export async function handle(
  request: Request,
  { userId, ai, admin }: FunctionContext,
): Promise<Response> {
  if (!userId) return errorAnswer(401, 'Nicht angemeldet.');
  const body = await readBody(request, RequestSchema);
  if (body instanceof Response) return body;
  const { data: isAllowed } = await admin
    .rpc('use_today', { p_what: 'tts', p_who: userId, p_most: MAX_PER_DAY })
    .throwOnError();
  if (!isAllowed) return errorAnswer(429, ENOUGH_TODAY);

  try {
    const audio = await ai.speak(body.text, body.lang);
    return new Response(audio, { headers: { 'content-type': 'audio/mpeg' } });
  } catch (cause) {
    logModelFailure('tts', cause);
    return errorAnswer(502, NO_ANSWER);
  }
}
