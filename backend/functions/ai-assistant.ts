import * as v from 'valibot';
import { calendarFrom } from './ai/calendar.ts';
import {
  DaySchema,
  filesOf,
  knownName,
  listOf,
  ModelOptionalTextSchema,
  ModelTextSchema,
  offeredText,
} from './ai/fields.ts';
import { type AiModel, askModel, ModelFailure } from './ai/model.ts';
import { handleAiOrder } from './ai/order.ts';
import { REPLY_PROMPT, STEPS_PROMPT } from './ai/prompts/assistant.ts';
import { suitableReply } from './ai/suitableReply.ts';
import type { FunctionContext } from './context.ts';

const MAX_STEPS = 8;

// biome-ignore format: one line each for questions, orders and conversation
const INTENTS = [
  'day', 'homework', 'tasks', 'termine', 'tests', 'grades', 'find', 'holidays', 'friends', 'subject', 'decks', 'study', 'absences',
  'learn', 'open', 'create_task', 'create_test', 'create_deck', 'edit', 'edit_subject', 'delete', 'undo',
  'ask', 'help', 'chat', 'solve', 'unknown',
] as const;

/** Longer texts are cut, because requests for a reply use no quota and must not be large. */
const ContextTextSchema = v.pipe(
  v.string(),
  v.transform((text) => text.slice(0, 1000)),
);
const ChoicesSchema = listOf(v.object({ id: ContextTextSchema, label: ContextTextSchema }), 0, 60);
const TurnSchema = v.object({ role: v.picklist(['user', 'assistant']), text: ContextTextSchema });

const CONVERSATION = {
  question: v.pipe(v.string(), v.maxLength(500)),
  history: listOf(TurnSchema, 0, 6),
  events: listOf(ContextTextSchema, 0, 6),
  pages: ChoicesSchema,
  today: DaySchema,
};

const ReplyRequestSchema = v.object({ ...CONVERSATION, mode: v.literal('reply') });

const StepsRequestSchema = v.object({
  ...CONVERSATION,
  mode: v.optional(v.literal('understand')),
  document: v.pipe(v.string(), v.maxLength(6000)),
  files: filesOf(0, 4),
  entries: listOf(v.string(), 0, 45),
  subjects: listOf(v.object({ name: v.string(), short: v.string() }), 0, 40),
  previous: v.nullable(
    v.looseObject({ targets: v.fallback(listOf(ContextTextSchema, 0, 40), []) }),
  ),
  shown: listOf(v.string(), 0, 20),
  taskKinds: ChoicesSchema,
  testKinds: ChoicesSchema,
});

const WholeNumberSchema = v.pipe(v.number(), v.integer());

/** Made for each request, because it lists the names, ids and codes that the model may choose. */
function stepsSchema(request: StepsRequest) {
  const { subjects, pages, taskKinds, testKinds } = request;
  const step = v.strictObject({
    quote: ModelOptionalTextSchema,
    intent: v.picklist(INTENTS),
    subjects: v.array(offeredText(subjects.map(({ name }) => name))),
    from: ModelOptionalTextSchema,
    to: ModelOptionalTextSchema,
    date: ModelOptionalTextSchema,
    status: v.picklist(['open', 'done', 'all']),
    search: ModelOptionalTextSchema,
    limit: WholeNumberSchema,
    title: ModelOptionalTextSchema,
    kind: offeredText([...taskKinds, ...testKinds].map(({ id }) => id)),
    page: offeredText(pages.map(({ id }) => id)),
    refs: v.array(WholeNumberSchema),
    targets: v.array(offeredText(codesOf(request))),
    shift: WholeNumberSchema,
    color: ModelOptionalTextSchema,
    teacher: ModelOptionalTextSchema,
    room: ModelOptionalTextSchema,
    ask: ModelOptionalTextSchema,
    options: v.array(v.strictObject({ label: ModelTextSchema, text: ModelTextSchema })),
  });
  return v.strictObject({ fileText: ModelOptionalTextSchema, steps: v.array(step) });
}

function replySchema({ pages }: ReplyRequest) {
  const page = offeredText(pages.map(({ id }) => id));
  return v.strictObject({ reply: ModelTextSchema, page });
}

type StepsRequest = v.InferOutput<typeof StepsRequestSchema>;
type ReplyRequest = v.InferOutput<typeof ReplyRequestSchema>;
type Step = v.InferOutput<ReturnType<typeof stepsSchema>>['steps'][number];

/** Turns a chat message into steps that the app carries out, or writes a reply to it. */
export function handle(request: Request, context: FunctionContext): Promise<Response> {
  const schema = v.union([ReplyRequestSchema, StepsRequestSchema]);
  return handleAiOrder(request, context, schema, (body) => ({
    feature: 'ai_assistant',
    // The chat message has already used quota when it was turned into steps.
    isFree: body.mode === 'reply',
    answer: () => (body.mode === 'reply' ? reply(context.ai, body) : understand(context.ai, body)),
  }));
}

async function understand(model: AiModel, request: StepsRequest) {
  const { files, ...material } = request;
  const answer = await askModel(model, {
    task: 'steps',
    prompt: STEPS_PROMPT,
    material: { ...material, calendar: calendarFrom(request.today) },
    files,
    schema: stepsSchema(request),
  });
  if (answer.steps.length === 0) throw new ModelFailure('The message gave no step');

  const steps = answer.steps.slice(0, MAX_STEPS).map((step) => groundedStep(step, request));
  // This document takes the place of the one in the request, so it must contain the old text, too.
  const document =
    files.length > 0 && answer.fileText
      ? `${request.document}\n\n${answer.fileText}`.trim()
      : undefined;
  return Response.json({ query: { steps }, document });
}

async function reply(model: AiModel, request: ReplyRequest) {
  const { mode: _mode, ...material } = request;
  const answer = await askModel(model, {
    task: 'reply',
    prompt: REPLY_PROMPT,
    material,
    schema: replySchema(request),
  });
  const text = suitableReply(answer.reply);
  if (!text) throw new ModelFailure('The reply was empty or unsuitable');
  return Response.json({ reply: text, page: knownId(answer.page, material.pages) });
}

/** Removes names, ids, codes and positions that the model has invented. */
function groundedStep(step: Step, request: StepsRequest): Step {
  const names = request.subjects.map(({ name }) => name);
  const codes = codesOf(request);
  return {
    ...step,
    subjects: step.subjects.flatMap((name) => knownName(name, names) ?? []),
    kind: knownId(step.kind, [...request.taskKinds, ...request.testKinds]),
    page: knownId(step.page, request.pages),
    refs: step.refs.filter((position) => position >= 1 && position <= request.shown.length),
    targets: step.targets.filter((code) => code !== undefined && codes.includes(code)),
  };
}

/** The codes at the beginning of the entries' lines, such as T1, and those of the last order. */
function codesOf({ entries, previous }: StepsRequest): string[] {
  const codes = [...entries.map((line) => line.split(' ')[0]), ...(previous?.targets ?? [])];
  return [...new Set(codes)];
}

function knownId(id: string | undefined, choices: { id: string }[]): string | undefined {
  return choices.find((choice) => choice.id === id)?.id;
}
