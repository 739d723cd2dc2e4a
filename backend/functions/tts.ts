import * as v from 'valibot';
import { FilledTextSchema } from './ai/fields.ts';
import { logModelFailure, NO_ANSWER, readBody } from './ai/order.ts';
import { errorAnswer, type FunctionContext } from './context.ts';

const RequestSchema = v.object({
  /** One side of a card. The device reads longer texts with its own voice. */
  text: v.pipe(FilledTextSchema, v.maxLength(500)),
  lang: v.picklist(['en-GB', 'fr-FR']),
});

/** Reads a text aloud. Requires only a sign-in, and checks no flag, age or quota. */
export async function handle(request: Request, { userId, ai }: FunctionContext): Promise<Response> {
  if (!userId) return errorAnswer(401, 'Nicht angemeldet.');
  const body = await readBody(request, RequestSchema);
  if (body instanceof Response) return body;

  try {
    const audio = await ai.speak(body.text, body.lang);
    return new Response(audio, { headers: { 'content-type': 'audio/mpeg' } });
  } catch (cause) {
    logModelFailure('tts', cause);
    return errorAnswer(502, NO_ANSWER);
  }
}
