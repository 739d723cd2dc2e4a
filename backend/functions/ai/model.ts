import * as v from 'valibot';

export const AiFileSchema = v.object({
  mime: v.picklist(['image/jpeg', 'application/pdf']),
  /** The file as Base64, without a "data:" prefix. */
  data: v.pipe(v.string(), v.nonEmpty()),
});

export type AiFile = v.InferOutput<typeof AiFileSchema>;
type SpeechLanguage = 'en-GB' | 'fr-FR';

export type ModelTask =
  | 'homework'
  | 'timetable'
  | 'timetable_edit'
  | 'deck'
  | 'cards_edit'
  | 'exam'
  | 'grading'
  | 'steps'
  | 'reply';

export interface ModelQuestion<Answer = unknown> {
  task: ModelTask;
  /** Our own instructions, without anything that the pupil has sent. */
  prompt: string;
  /** The pupil's request, sometimes with a list of dates. Sent as JSON, apart from the prompt. */
  material: object;
  files?: AiFile[];
  /** Sent to the model, and used to check its answer. */
  schema: v.GenericSchema<unknown, Answer>;
}

/** The language model: `providerModel`, or `STAND_IN_MODEL` on a local backend without a key. */
export interface AiModel {
  /** The JSON text of the answer. */
  answer(question: ModelQuestion): Promise<string>;
  /** The JSON text of the answer in pieces. Resolves once the model has accepted the question. */
  stream(question: ModelQuestion): Promise<AsyncIterable<string>>;
  /** Returns MPEG audio. */
  speak(text: string, language: SpeechLanguage): Promise<Uint8Array<ArrayBuffer>>;
}

/** An error whose message quotes neither the pupil nor the model, so it may be logged. */
export class ModelFailure extends Error {}

export async function askModel<Answer>(
  model: AiModel,
  question: ModelQuestion<Answer>,
): Promise<Answer> {
  return checkedAnswer(question.schema, await model.answer(question));
}

export function checkedAnswer<Answer>(
  schema: v.GenericSchema<unknown, Answer>,
  json: string,
): Answer {
  const answer = v.safeParse(schema, JSON.parse(json));
  if (!answer.success) throw new ModelFailure('The answer has the wrong shape');
  return answer.output;
}
