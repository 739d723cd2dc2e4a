import * as v from 'valibot';
import { FilledTextSchema } from './ai/fields.ts';
import { logModelFailure, NO_ANSWER, REFUSALS, readBody } from './ai/order.ts';
import { errorAnswer, type FunctionContext } from './context.ts';

const RequestSchema = v.object({
  /** One side of a card. The device reads longer texts with its own voice. */
  text: v.pipe(FilledTextSchema, v.maxLength(500)),
  lang: v.picklist(['en-GB', 'fr-FR']),
});

/** Devices keep what they have read aloud, so this is far more than a pupil can learn in a day. */
const MAX_PER_DAY = 1000;

/** Reads a text aloud. Checks age and consent as the other AI functions do, but no flag or quota. */
export async function handle(
  request: Request,
  { userId, ai, admin }: FunctionContext,
): Promise<Response> {
  if (!userId) return errorAnswer(401, 'Nicht angemeldet.');
  const body = await readBody(request, RequestSchema);
  if (body instanceof Response) return body;
  const { data: refusal } = await admin
    .rpc('admit_speech', { p_user: userId, p_most: MAX_PER_DAY })
    .throwOnError();
  if (refusal) {
    const [status, message] = REFUSALS[refusal as keyof typeof REFUSALS];
    return errorAnswer(status, message);
  }

  try {
    const audio = await ai.speak(body.text, body.lang);
    return new Response(audio, { headers: { 'content-type': 'audio/mpeg' } });
  } catch (cause) {
    logModelFailure('tts', cause);
    return errorAnswer(502, NO_ANSWER);
  }
}
