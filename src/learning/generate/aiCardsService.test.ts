import { beforeEach, expect, test, vi } from 'vitest';
import { type AiCardsRequest, editCardsWithAi, generateCardsWithAi } from './aiCardsService.ts';

const fetch = vi.fn();

// Vitest moves these mocks above the imports, so the service already loads with them. The session
// and the enabled cards flag let a request get as far as fetch.
vi.mock('#/data/clients/backend.ts', () => ({
  BACKEND_URL: 'http://127.0.0.1',
  BACKEND_KEY: 'public',
  isBackendConfigured: true,
  openBackend: async () => ({
    auth: { getSession: async () => ({ data: { session: { access_token: 'token' } } }) },
  }),
}));
vi.mock('#/data/clients/eventLog.ts', () => ({ logEvent() {} }));
vi.mock('#/data/services/aiQuotaService.ts', () => ({ refreshAiQuota() {} }));
vi.mock('#/data/services/featureFlagService.ts', () => ({
  fetchFeatureFlags: async () => ({ ai: { cards: true } }),
}));

/**
 * The blanks around the text are deliberate: tests expect it trimmed in the request and in the
 * deck name derived from it.
 */
const REQUEST: AiCardsRequest = {
  mode: 'cards',
  style: 'learn',
  text: ' Photosynthese ',
  files: [],
};
const SIZE = { front: 'Größe', back: 'size', topic: 'Nomen' };
const GO = { front: 'gehen', back: 'to go' };

/**
 * One server-sent event; the blank line at its end is what marks it as finished.
 */
const line = (event: object) => `data: ${JSON.stringify(event)}\r\n\r\n`;
const card = (value: unknown) => line({ type: 'card', card: value });
const done = (cards: object[]) => line({ type: 'done', deck: { name: 'Fertig', cards } });

beforeEach(() => {
  // mockReset drops the calls and answers of the previous test and returns the same mock, which
  // then stands in for the global fetch.
  vi.stubGlobal('fetch', fetch.mockReset());
  vi.spyOn(console, 'warn').mockImplementation(() => {});
});

/** A response that arrives byte by byte, so that every line and every umlaut is split. */
function openStream() {
  const { readable, writable } = new TransformStream<Uint8Array>();
  const writer = writable.getWriter();
  fetch.mockResolvedValue(new Response(readable));
  return {
    send(text: string) {
      // "Größe" arrives as seven chunks, as ö and ß take two bytes each. The writes are not
      // awaited, because they can wait for a reader that starts later.
      for (const byte of new TextEncoder().encode(text)) void writer.write(Uint8Array.of(byte));
    },
    end: () => void writer.close(),
    // Aborting discards bytes not yet read, so a test must wait for the expected card before it
    // cuts the connection.
    cut: () => void writer.abort(new TypeError('network error')),
  };
}

/**
 * Queues the entire answer and closes the stream before the request starts; for tests where the
 * timing of single events does not matter.
 */
function generate(text: string, onCard = vi.fn(), known?: string[]) {
  const stream = openStream();
  stream.send(text);
  stream.end();
  return generateCardsWithAi({ ...REQUEST, known }, { onCard });
}

test('cards are reported while the stream is open, and the final deck replaces them', async () => {
  const stream = openStream();
  const [onCard, onStatus] = [vi.fn(), vi.fn()];
  const generated = generateCardsWithAi({ ...REQUEST, deckName: ' ' }, { onCard, onStatus });
  // The comment line and the event name must be skipped without disturbing the data lines after
  // them.
  stream.send(`: hello\nevent: x\n${line({ type: 'status', status: 'reading' })}${card(SIZE)}`);
  // The final deck has not been sent yet, so this passes only if cards are reported during the
  // stream.
  await vi.waitFor(() => expect(onCard).toHaveBeenCalledWith(SIZE, 0));
  expect(onStatus).toHaveBeenCalledWith('reading');

  stream.send(done([GO]));
  stream.end();
  expect(await generated).toMatchObject({
    deck: { name: 'Fertig', cards: [GO] },
    isComplete: true,
  });
  // The blank deckName is missing from the body, the text is trimmed, and stream is added.
  expect(JSON.parse(fetch.mock.calls[0][1].body)).toEqual({
    ...REQUEST,
    text: 'Photosynthese',
    stream: true,
  });
});

test('without a usable final deck the reported cards are returned, even if a callback throws', async () => {
  const onCard = vi.fn(() => {
    throw new Error('broken screen');
  });
  // A number as front, a blank back and null each make a card unusable. None is reported or takes
  // up an index, so GO follows SIZE with index 1; its invalid note is removed while the card
  // stays.
  const broken = [{ front: 7, back: 'x' }, { front: 'a', back: ' ' }, null].map(card).join('');
  const text = card(SIZE) + broken + card({ ...GO, note: {} }) + done([]);
  const { deck } = await generate(text, onCard);

  // With an empty final deck the name comes from the request text and the topics from the cards
  // received.
  expect(deck).toMatchObject({ name: 'Photosynthese', topics: ['Nomen'] });
  expect(deck.cards).toEqual([SIZE, GO]);
  expect(onCard.mock.calls).toEqual([
    [SIZE, 0],
    [GO, 1],
  ]);
});

// In the last case trim() cuts off the blank line that ends the event, so the card does not count
// and the answer is treated as having none.
test.each([
  ['an error without a card is shown', line({ type: 'error', error: 'Aus.' }), 'Aus.'],
  ['broken cards alone make no deck', card({ front: 'a' }), 'etwas ausführlicheren Text'],
  ['a last line without its line break is dropped', card(GO).trim(), 'etwas ausführlicheren Text'],
])('%s', async (_rule, text, message) => {
  await expect(generate(text)).rejects.toThrow(message);
});

test.each<[end: string, finish: (stream: ReturnType<typeof openStream>) => void]>([
  ['an error', ({ send, end }) => [send(line({ type: 'error', error: 'Aus.' })), end()]],
  ['the end of the stream', ({ end }) => end()],
  ['a broken connection', ({ cut }) => cut()],
])(
  'the cards that came before %s are kept, and the next answer goes on after them',
  async (_end, finish) => {
    const stream = openStream();
    const onCard = vi.fn();
    const first = generateCardsWithAi(REQUEST, { onCard });
    stream.send(card(SIZE));
    // The card has to be processed before the stream finishes, or the broken connection would lose
    // it.
    await vi.waitFor(() => expect(onCard).toHaveBeenCalled());
    finish(stream);
    expect(await first).toMatchObject({ deck: { cards: [SIZE] }, isComplete: false });

    const known = [SIZE.front];
    // The answer repeats SIZE both as an event and in the final deck; since its front is known,
    // just GO remains.
    const rest = await generate(card(SIZE) + card(GO) + done([SIZE, GO]), vi.fn(), known);
    expect(rest).toMatchObject({ deck: { cards: [GO] }, isComplete: true });
    // When fronts are known, an empty final deck means there was nothing left to add and is no
    // error.
    const nothing = await generate(done([]), vi.fn(), known);
    expect(nothing).toMatchObject({ deck: { cards: [] }, isComplete: true });
  },
);

// Here the whole deck comes in one piece, yet onCard must still be called with the card and its
// index.
test('cards are also reported when the answer is JSON instead of a stream', async () => {
  const onCard = vi.fn();
  fetch.mockResolvedValue(Response.json({ deck: { cards: [GO] } }));
  expect(await generateCardsWithAi(REQUEST, { onCard })).toMatchObject({
    deck: { cards: [GO] },
  });
  expect(onCard).toHaveBeenCalledWith(GO, 0);
});

// The service passes on an error text from the answer and uses its own message when the answer has
// neither deck nor error.
test.each([
  [{ error: 'Aus.' }, 'Aus.'],
  [{}, 'Die KI hat keine fertigen Karten geliefert.'],
])('the JSON answer %j fails', async (answer, message) => {
  fetch.mockResolvedValue(Response.json(answer));
  await expect(generateCardsWithAi(REQUEST)).rejects.toThrow(message);
});

// The check has to come before the request, so fetch stays unused.
test('a text of blanks alone is not sent', async () => {
  await expect(generateCardsWithAi({ ...REQUEST, text: ' ' })).rejects.toThrow('Bitte einen Text');
  expect(fetch).not.toHaveBeenCalled();
});

test('an edit returns only the complete cards, and fails when there are none', async () => {
  // A function, so that each call sends a new request and takes the next queued answer.
  const edit = () => editCardsWithAi({ wish: 'kürzer', cards: [SIZE] });
  // The card whose front is a list is dropped, and a message that is not a string becomes empty
  // text.
  fetch.mockResolvedValueOnce(Response.json({ cards: [GO, { front: [] }], message: 3 }));
  expect(await edit()).toEqual({ cards: [GO], message: '' });

  fetch.mockResolvedValueOnce(Response.json({ cards: [{ front: [] }] }));
  await expect(edit()).rejects.toThrow('Die KI hat keine Karten zurückgegeben.');
});
