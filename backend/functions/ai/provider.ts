import { Buffer } from 'node:buffer';
import { toJsonSchema } from '@valibot/to-json-schema';
import * as v from 'valibot';
import {
  type AiFile,
  type AiModel,
  ModelFailure,
  type ModelQuestion,
  type ModelTask,
} from './model.ts';

const DEFAULT_BASE_URL = 'https://api.eu.mistral.ai';
const DEFAULT_MODEL = 'mistral-medium-latest';
const DEFAULT_TIMEOUT_MS = 120_000;

/**
 * Answers that must be exact have temperature 0; texts written for the pupil may vary. `max_tokens`
 * is far above any useful answer, and only ends an endless one.
 */
const WRITING: Record<ModelTask, { temperature: number; max_tokens: number }> = {
  homework: { temperature: 0, max_tokens: 4000 },
  timetable: { temperature: 0, max_tokens: 8000 },
  timetable_edit: { temperature: 0, max_tokens: 8000 },
  deck: { temperature: 0.2, max_tokens: 24_000 },
  cards_edit: { temperature: 0.2, max_tokens: 24_000 },
  exam: { temperature: 0.5, max_tokens: 8000 },
  grading: { temperature: 0.2, max_tokens: 8000 },
  steps: { temperature: 0, max_tokens: 4000 },
  reply: { temperature: 0.4, max_tokens: 800 },
};

/** The environment variables that configure the model. */
export interface AiSettings {
  AI_API_KEY?: string;
  AI_BASE_URL?: string;
  AI_MODEL?: string;
  /** The time limit for a complete answer, streamed or not. */
  AI_TIMEOUT_MS?: string;
  /** Without this model and a voice, devices read aloud with their own voice. */
  AI_SPEECH_MODEL?: string;
  AI_VOICE_EN?: string;
  AI_VOICE_FR?: string;
}

/** A reasoning model returns a list of parts, of which only those with a text are used. */
const ContentSchema = v.union([
  v.nullish(v.string(), ''),
  v.pipe(
    v.array(v.object({ text: v.optional(v.string(), '') })),
    v.transform((parts) => parts.map(({ text }) => text).join('')),
  ),
]);
const MessageSchema = v.object({ content: v.optional(ContentSchema, '') });
const CompletionSchema = v.object({ choices: v.tuple([v.object({ message: MessageSchema })]) });
const ChunkSchema = v.object({ choices: v.array(v.object({ delta: MessageSchema })) });
const SpeechSchema = v.object({ audio_data: v.pipe(v.string(), v.nonEmpty()) });

/** Mistral AI, called with `fetch`: loading its library takes too much CPU time for a function. */
export function providerModel(settings: AiSettings): AiModel {
  function complete(question: ModelQuestion, stream: boolean): Promise<Response> {
    const model = settings.AI_MODEL || DEFAULT_MODEL;
    return post(settings, '/v1/chat/completions', { model, stream, ...chatRequest(question) });
  }

  return {
    async answer(question) {
      const response = await complete(question, false);
      return v.parse(CompletionSchema, await response.json()).choices[0].message.content;
    },

    async stream(question) {
      const { body } = await complete(question, true);
      if (!body) throw new ModelFailure('The provider sent no stream');
      return textPieces(body);
    },

    async speak(input, language) {
      const model = settings.AI_SPEECH_MODEL;
      const voice = language === 'en-GB' ? settings.AI_VOICE_EN : settings.AI_VOICE_FR;
      if (!model || !voice) throw new ModelFailure(`No speech model or voice for ${language}`);

      const request = { model, input, voice_id: voice, response_format: 'mp3' };
      const response = await post(settings, '/v1/audio/speech', request);
      return Buffer.from(v.parse(SpeechSchema, await response.json()).audio_data, 'base64');
    },
  };
}

async function post(settings: AiSettings, path: string, body: object): Promise<Response> {
  if (!settings.AI_API_KEY) throw new ModelFailure('AI_API_KEY is not set');
  const response = await fetch((settings.AI_BASE_URL || DEFAULT_BASE_URL) + path, {
    method: 'POST',
    headers: { authorization: `Bearer ${settings.AI_API_KEY}`, 'content-type': 'application/json' },
    body: JSON.stringify(body),
    signal: AbortSignal.timeout(Number(settings.AI_TIMEOUT_MS) || DEFAULT_TIMEOUT_MS),
  });
  if (response.ok) return response;
  await response.body?.cancel();
  throw new ModelFailure(`The provider answered ${response.status}`);
}

function chatRequest({ task, prompt, material, files = [], schema }: ModelQuestion) {
  // The model writes the values as they are before the schema trims and converts them.
  const { $schema: _dialect, ...shape } = toJsonSchema(schema, { typeMode: 'input' });
  return {
    ...WRITING[task],
    messages: [
      { role: 'system', content: [{ type: 'text', text: prompt }] },
      {
        role: 'user',
        content: [{ type: 'text', text: JSON.stringify(material) }, ...files.map(filePart)],
      },
    ],
    response_format: {
      type: 'json_schema',
      json_schema: { name: task, schema: shape, strict: true },
    },
  };
}

function filePart({ mime, data }: AiFile) {
  const type = mime === 'application/pdf' ? 'document_url' : 'image_url';
  return { type, [type]: `data:${mime};base64,${data}` };
}

async function* textPieces(body: ReadableStream<Uint8Array>): AsyncGenerator<string> {
  const decoder = new TextDecoder();
  let unfinished = '';
  for await (const bytes of body) {
    const lines = (unfinished + decoder.decode(bytes, { stream: true })).split('\n');
    unfinished = lines.pop() ?? '';
    for (const line of lines.filter((one) => one.startsWith('data:'))) {
      const data = line.slice('data:'.length).trim();
      if (data === '[DONE]') return;
      const text = v.parse(ChunkSchema, JSON.parse(data)).choices[0]?.delta.content;
      if (text) yield text;
    }
  }
}
