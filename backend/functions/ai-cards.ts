import * as v from 'valibot';
import {
  FilledTextSchema,
  filesOf,
  MAX_FILES,
  ModelOptionalTextSchema,
  ModelTextSchema,
} from './ai/fields.ts';
import { createListScanner } from './ai/listScanner.ts';
import { type AiModel, askModel, checkedAnswer, ModelFailure } from './ai/model.ts';
import { handleAiOrder, NO_ANSWER } from './ai/order.ts';
import { CARDS_EDIT_PROMPT, DECK_PROMPT } from './ai/prompts/cards.ts';
import type { FunctionContext } from './context.ts';

const OptionalTextSchema = v.nullish(v.string());

const DeckRequestSchema = v.pipe(
  v.object({
    mode: v.picklist(['vocab', 'cards']),
    style: v.picklist(['learn', 'quiz']),
    frontLang: OptionalTextSchema,
    backLang: OptionalTextSchema,
    deckName: OptionalTextSchema,
    text: OptionalTextSchema,
    known: v.optional(v.array(v.string())),
    files: filesOf(0, MAX_FILES),
    schoolContext: v.nullish(v.record(v.string(), v.unknown())),
  }),
  v.check(({ text, files }) => files.length > 0 || Boolean(text?.trim())),
);

const SentCardsSchema = v.array(
  v.object({
    front: v.nullish(v.string(), ''),
    back: v.nullish(v.string(), ''),
    note: v.nullish(v.string(), null),
    topic: v.nullish(v.string(), null),
  }),
);

const EditRequestSchema = v.object({
  mode: v.literal('edit'),
  wish: FilledTextSchema,
  cards: SentCardsSchema,
  extras: v.optional(v.array(v.object({ title: v.string(), cards: SentCardsSchema }))),
  frontLabel: OptionalTextSchema,
  backLabel: OptionalTextSchema,
});

const SIDES = { front: ModelTextSchema, back: ModelTextSchema };
const CardSchema = v.strictObject({
  ...SIDES,
  note: ModelOptionalTextSchema,
  topic: ModelOptionalTextSchema,
});
const DeckSchema = v.strictObject({
  name: ModelTextSchema,
  frontLabel: ModelOptionalTextSchema,
  backLabel: ModelOptionalTextSchema,
  cards: v.array(CardSchema),
  groups: v.array(
    v.strictObject({
      kind: v.picklist(['box', 'cut', 'derived']),
      title: ModelTextSchema,
      cards: v.array(v.strictObject(SIDES)),
    }),
  ),
});
const EditedCardsSchema = v.strictObject({ cards: v.array(CardSchema), message: ModelTextSchema });

export type DeckRequest = v.InferOutput<typeof DeckRequestSchema>;
export type CardsEditRequest = v.InferOutput<typeof EditRequestSchema>;
type Fail = (cause: unknown) => Promise<void>;

/** Makes flashcards and streams them one by one, or changes a list of them. */
export function handle(request: Request, context: FunctionContext): Promise<Response> {
  const schema = v.union([EditRequestSchema, DeckRequestSchema]);
  return handleAiOrder(request, context, schema, (body) => ({
    feature: 'ai_cards',
    answer: (fail) =>
      body.mode === 'edit' ? editCards(context.ai, body) : makeDeck(context.ai, body, fail),
  }));
}

async function editCards(model: AiModel, { mode: _mode, ...material }: CardsEditRequest) {
  const answer = await askModel(model, {
    task: 'cards_edit',
    prompt: CARDS_EDIT_PROMPT,
    material,
    schema: EditedCardsSchema,
  });
  const cards = answer.cards.filter(hasBothSides);
  if (cards.length === 0) throw new ModelFailure('The edit left no card');
  return Response.json({ cards, message: answer.message });
}

async function makeDeck(model: AiModel, request: DeckRequest, fail: Fail) {
  const { files, ...material } = request;
  const pieces = await model.stream({
    task: 'deck',
    prompt: DECK_PROMPT,
    material,
    files,
    schema: DeckSchema,
  });
  return eventStream(deckEvents(pieces, request, fail));
}

async function* deckEvents(pieces: AsyncIterable<string>, request: DeckRequest, fail: Fail) {
  const scanCards = createListScanner('cards');
  let json = '';
  let index = 0;
  try {
    if (request.files.length > 0) yield { type: 'status', status: 'reading' };
    for await (const piece of pieces) {
      if (json === '') yield { type: 'status', status: 'writing' };
      json += piece;
      const cards = scanCards(piece).map((card) => checkedAnswer(CardSchema, card));
      for (const card of cards.filter(hasBothSides)) yield { type: 'card', card, index: index++ };
    }
    yield { type: 'done', deck: deckFile(checkedAnswer(DeckSchema, json), request) };
  } catch (cause) {
    await fail(cause);
    // After an error, earlier versions of the app drop the cards that have arrived. Without the
    // final deck, the app knows that some may be missing.
    if (index === 0) yield { type: 'error', error: NO_ANSWER };
  }
}

function deckFile(deck: v.InferOutput<typeof DeckSchema>, request: DeckRequest) {
  const cards = deck.cards.filter(hasBothSides);
  const topics = [...new Set(cards.flatMap(({ topic }) => topic ?? []))];
  const groups = deck.groups
    .map((group, index) => ({
      ...group,
      id: `group-${index + 1}`,
      cards: group.cards.filter(hasBothSides),
    }))
    .filter((group) => group.cards.length > 0);
  return {
    version: 1,
    kind: 'merkheft-deck',
    name: request.deckName || deck.name || 'KI-Kasten',
    frontLabel: request.frontLang || deck.frontLabel,
    backLabel: request.backLang || deck.backLabel,
    vocab: request.mode === 'vocab' || undefined,
    topics: topics.length > 0 ? topics : undefined,
    cards,
    groups: groups.length > 0 ? groups : undefined,
  };
}

function hasBothSides({ front, back }: { front: string; back: string }): boolean {
  return front !== '' && back !== '';
}

/** Stops the model if the pupil disconnects. That still uses quota, as cards may have arrived. */
function eventStream(events: AsyncGenerator<object, void>): Response {
  const encoder = new TextEncoder();
  const body = new ReadableStream({
    async pull(controller) {
      const { done, value } = await events.next();
      if (done) controller.close();
      else controller.enqueue(encoder.encode(`data: ${JSON.stringify(value)}\n\n`));
    },
    async cancel() {
      await events.return();
    },
  });
  return new Response(body, {
    headers: { 'content-type': 'text/event-stream; charset=utf-8', 'cache-control': 'no-cache' },
  });
}
