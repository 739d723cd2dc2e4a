import * as v from 'valibot';
import { orAbsent } from '#/data/base/valueSchemas.ts';
import { logEvent } from '#/data/clients/eventLog.ts';
import {
  type DeckFile,
  type DeckFileCard,
  type DeckGroup,
  parseDeckJson,
} from '#/data/decks/deckFile.ts';
import { usableCards } from '#/data/decks/deckPayload.ts';
import {
  readAiEvents,
  requestAi,
  requestAiStream,
  requireAiBackend,
  requireAiFeature,
} from '#/data/services/aiRequestService.ts';
import { filesToAiUploads } from '#/data/services/aiUploadService.ts';
import type { SchoolContext } from './schoolContext.ts';

/** The small print of a vocabulary page needs more pixels than other material. */
const VOCAB_MAX_EDGE = 2400;
const VOCAB_QUALITY = 0.9;
const NAME_FROM_TEXT_LENGTH = 40;
const NO_CARDS = 'Die KI hat keine fertigen Karten geliefert.';

const Sentence = v.pipe(v.string(), v.nonEmpty());
const EventSchema = v.variant('type', [
  v.object({ type: v.literal('status'), status: Sentence }),
  v.object({ type: v.literal('card'), card: v.unknown(), index: orAbsent(v.number()) }),
  v.object({ type: v.literal('done'), deck: v.unknown() }),
  v.object({ type: v.literal('error'), error: Sentence }),
]);
const ErrorAnswer = v.object({ error: Sentence });
const DeckAnswer = v.object({ deck: v.nonNullish(v.unknown()) });
const EditAnswer = v.object({ cards: v.array(v.unknown()), message: v.fallback(v.string(), '') });

export type AiCardsMode = 'vocab' | 'cards';
/** "learn" asks for terms and explanations, "quiz" for questions and answers. */
export type AiCardsStyle = 'learn' | 'quiz';

export interface AiCardsRequest {
  mode: AiCardsMode;
  style: AiCardsStyle;
  deckName?: string;
  /** Material, a topic, word pairs, or a wish about the cards. */
  text?: string;
  /** The fronts of the cards that an earlier answer contained before it broke off. */
  known?: string[];
  /** Photos and PDFs. */
  files: Blob[];
  schoolContext?: SchoolContext;
}

export interface GeneratedDeck {
  deck: DeckFile;
  /** False if the answer broke off, so that cards can be missing. */
  isComplete: boolean;
}

export interface AiCardsCallbacks {
  /** "reading" while the pages are read, any other word while cards are written. */
  onStatus?: (status: string) => void;
  /** Only for new cards with text on both sides. */
  onCard?: (card: DeckFileCard, index: number) => void;
}

export interface AiCardsEditRequest {
  wish: string;
  cards: DeckFileCard[];
  /** Groups of cards that the wish mentions and that are not in `cards`. */
  extras?: Pick<DeckGroup, 'title' | 'cards'>[];
  frontLabel?: string;
  backLabel?: string;
}

interface AiCardsEditResult {
  /** Never empty. */
  cards: DeckFileCard[];
  /** The model's note for the pupil; may be empty. */
  message: string;
}

/** Makes a deck from the material, and reports each finished card. Needs the pupil's consent. */
export async function generateCardsWithAi(
  input: AiCardsRequest,
  callbacks: AiCardsCallbacks = {},
): Promise<GeneratedDeck> {
  requireAiBackend();
  const request = withTrimmedTexts(input);
  if (request.files.length === 0 && !request.text) {
    throw new Error('Bitte einen Text eingeben oder mindestens ein Foto/PDF hinzufügen.');
  }
  await requireAiFeature(
    'cards',
    'Karteikarten per KI zu erzeugen ist gerade vorübergehend deaktiviert.',
  );

  const files = await (request.mode === 'vocab'
    ? filesToAiUploads(request.files, VOCAB_MAX_EDGE, VOCAB_QUALITY)
    : filesToAiUploads(request.files));
  const response = await requestAiStream(
    'ai-cards',
    { ...request, files, stream: true },
    { failureText: 'KI-Generierung fehlgeschlagen.', logSource: 'ai-cards' },
  );

  const isJson = response.headers.get('content-type')?.includes('application/json');
  const generated = isJson
    ? { deck: await deckOfJson(response, callbacks), isComplete: true }
    : await deckOfStream(response, request, callbacks);
  const cardCount = generated.deck.cards.length;
  const message = `${cardCount} Karten erzeugt${isJson ? '' : ' (gestreamt)'}`;
  logEvent('info', 'ai-cards-generated', message, { cardCount });
  return generated;
}

/** Applies a wish in the pupil's words to a list of cards. */
export async function editCardsWithAi(request: AiCardsEditRequest): Promise<AiCardsEditResult> {
  requireAiBackend();
  await requireAiFeature(
    'cards',
    'Karteikarten per KI zu bearbeiten ist gerade vorübergehend deaktiviert.',
  );
  const answer = await requestAi(
    'ai-cards',
    { mode: 'edit', ...request },
    { failureText: 'Die KI konnte die Karten nicht ändern.', logSource: 'ai-cards-edit' },
  );

  const { success, output } = v.safeParse(EditAnswer, answer);
  const cards = success ? usableCards(output.cards) : [];
  if (!success || cards.length === 0) throw new Error('Die KI hat keine Karten zurückgegeben.');
  return { cards, message: output.message };
}

function withTrimmedTexts(request: AiCardsRequest): AiCardsRequest {
  return {
    ...request,
    deckName: request.deckName?.trim() || undefined,
    text: request.text?.trim() || undefined,
  };
}

async function deckOfJson(response: Response, { onCard }: AiCardsCallbacks): Promise<DeckFile> {
  const answer: unknown = await response.json().catch(() => null);
  if (v.is(ErrorAnswer, answer)) throw new Error(answer.error);
  if (!v.is(DeckAnswer, answer)) throw new Error(NO_CARDS);

  const deck = parseDeckJson(JSON.stringify(answer.deck));
  for (const [index, card] of deck.cards.entries()) onCard?.(card, index);
  return deck;
}

async function deckOfStream(
  { body }: Response,
  request: AiCardsRequest,
  callbacks: AiCardsCallbacks,
): Promise<GeneratedDeck> {
  if (!body) throw new Error('Kein Antwortstrom vom Server empfangen.');
  const stream: StreamSoFar = { cards: [], known: request.known ?? [], isComplete: false };
  try {
    for await (const json of readAiEvents(body)) {
      const event = v.safeParse(EventSchema, json);
      try {
        if (event.success) takeEvent(event.output, stream, callbacks);
      } catch (error) {
        // An unusable final deck or a failing callback must not lose the cards of the stream.
        console.warn('generateCardsWithAi event skipped:', error);
      }
    }
  } catch (cause) {
    if (stream.cards.length === 0) throw cause;
    console.warn('generateCardsWithAi broke off:', cause);
  }

  const { deck, cards, isComplete, error } = stream;
  if (error) logEvent('error', 'ai-cards', error);
  if (deck) return { deck, isComplete };
  // After an earlier answer, it can be that no card was missing.
  const hadAll = isComplete && stream.known.length > 0;
  if (cards.length > 0 || hadAll) return { deck: deckOfCards(cards, request), isComplete };
  throw new Error(
    error ?? `${NO_CARDS} Bitte versuche es mit einem etwas ausführlicheren Text oder einem Foto.`,
  );
}

interface StreamSoFar {
  cards: DeckFileCard[];
  /** The fronts of cards to leave out, even if the model repeats them. */
  known: string[];
  isComplete: boolean;
  deck?: DeckFile;
  error?: string;
}

function takeEvent(
  event: v.InferOutput<typeof EventSchema>,
  stream: StreamSoFar,
  { onStatus, onCard }: AiCardsCallbacks,
): void {
  const isNew = ({ front }: DeckFileCard) => !stream.known.includes(front);
  switch (event.type) {
    case 'status':
      onStatus?.(event.status);
      break;
    case 'card':
      for (const card of usableCards([event.card]).filter(isNew)) {
        stream.cards.push(card);
        onCard?.(card, event.index ?? stream.cards.length - 1);
      }
      break;
    case 'done': {
      stream.isComplete = true;
      const deck = parseDeckJson(JSON.stringify(event.deck));
      stream.deck = { ...deck, cards: deck.cards.filter(isNew) };
      break;
    }
    case 'error':
      stream.error = event.error;
  }
}

function deckOfCards(cards: DeckFileCard[], request: AiCardsRequest): DeckFile {
  const topics = [...new Set(cards.flatMap(({ topic }) => topic || []))];
  const firstLine = request.text?.split('\n')[0];
  return {
    version: 1,
    kind: 'merkheft-deck',
    name: request.deckName ?? firstLine?.slice(0, NAME_FROM_TEXT_LENGTH) ?? 'KI-Kasten',
    topics: topics.length > 0 ? topics : undefined,
    cards,
  };
}
