/*
 * Sends AI requests through a test backend whose model calls go to an imitated provider, so that
 * both the outgoing request and the treatment of the model's answer can be checked. A test first
 * sets the provider's answer, then sends a request as the user `ada`, and then looks at the
 * response, the recorded `provider.requests`, the rows in `ai_uses` or the logged errors. Backend,
 * provider and settings are shared by the tests, so their traces are cleared before each one.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { type AiRequestKind, eventsOf, sendAiRequest } from '../../testing/aiRequests.ts';
import {
  completion,
  type ImitatedProvider,
  startImitatedProvider,
  streamedCompletion,
} from '../../testing/imitatedProvider.ts';
import {
  startTestBackend,
  type TestBackend,
  type TestUser,
} from '../../testing/startTestBackend.ts';
import { createListScanner } from './listScanner.ts';
import { NO_ANSWER } from './order.ts';
import { STEPS_PROMPT } from './prompts/assistant.ts';
import { type AiSettings, providerModel } from './provider.ts';

const GO = { front: 'to go', back: 'gehen' };
/**
 * Part of what the model writes, but not of the expected cards: fields that are null are gone from
 * the backend's answer.
 */
const BARE = { note: null, topic: null };
/**
 * Breaks off after the first complete card, with the list and the deck still open. A test can go
 * on with a further card or close the list.
 */
const DECK_START = `{"name":"Unit 3","frontLabel":"Englisch","backLabel":null,"cards":[${JSON.stringify({ ...GO, ...BARE })}`;
const LESSON = { weekday: 1, start: '08:00', end: '08:45', subjectName: 'Kunst' };
/**
 * Of the four wrong answers two are usable: "Gehen" differs from the right answer only in its
 * capital, and "sehen" occurs twice. With "gehen" that makes three options.
 */
const QUESTION = {
  cardIndex: 0,
  kind: 'choice',
  prompt: 'Frage',
  label: '',
  answer: 'gehen',
  wrongAnswers: ['Gehen', 'sehen', 'sehen', 'Haus'],
};
/**
 * `fields` is spread last so that a test can override any value, for example with an `end` that
 * lies before the start.
 */
const modelLesson = (fields?: object) => ({ ...LESSON, room: null, teacher: null, ...fields });

/**
 * Keeps expected errors out of the test output and records them, so that a test can check what was
 * logged.
 */
const logged = vi.spyOn(console, 'error').mockImplementation(() => {});
let provider: ImitatedProvider;
/**
 * The test for a missing answer shortens the time limit by changing this object after the backend
 * has started, so the backend has to work with this object and not with a copy.
 */
let settings: AiSettings;
let backend: TestBackend;
let ada: TestUser;

beforeAll(async () => {
  // The order matters: the settings need the provider's URL, and the backend needs the settings.
  provider = await startImitatedProvider();
  // `AI_VOICE_FR` has to stay unset, because the test for reading aloud expects French to be
  // refused.
  settings = {
    AI_API_KEY: 'test-key',
    AI_BASE_URL: provider.url,
    AI_SPEECH_MODEL: 'speaker',
    AI_VOICE_EN: 'emma',
  };
  backend = await startTestBackend({ aiSettings: settings });
  ada = await backend.signUp('ada@example.de', '2000-01-01');
});
beforeEach(async () => {
  // `useCount` counts all rows, so one left by an earlier test would spoil the expected 0 or 1.
  await backend.sql('delete from ai_uses');
  provider.requests.length = 0;
  // Without a value `post` falls back to 120 seconds, so the 50 ms of one test do not reach the
  // next.
  settings.AI_TIMEOUT_MS = undefined;
  // Forgets the recorded calls but keeps the silent replacement.
  logged.mockClear();
});
afterAll(() => {
  provider.close();
  // Returned so that Vitest waits until the backend has closed.
  return backend.close();
});

test('the model gets our prompt, the pupil’s material as a separate message, and a strict schema', async () => {
  await answerOf('homework', { tasks: [] });

  const [request] = provider.requests;
  expect(request).toMatchObject({ path: '/v1/chat/completions', authorization: 'Bearer test-key' });
  // The names come from the pupil's subjects in the request, so the strict schema itself keeps the
  // model from inventing one.
  const subjectName = { anyOf: [{ type: 'string', enum: ['Mathematik'] }, { type: 'null' }] };
  const task = {
    required: ['title', 'subjectName', 'dueDate'],
    additionalProperties: false,
    properties: { subjectName },
  };
  // Dates belong to the user message and must not show up in the system prompt. A picture goes out
  // as `image_url` and a PDF as `document_url`. `max_tokens` may be any number, so the limits can
  // be tuned without touching this test.
  expect(request.body).toMatchObject({
    model: 'mistral-medium-latest',
    stream: false,
    temperature: 0,
    max_tokens: expect.any(Number),
    messages: [
      { role: 'system', content: [{ text: expect.not.stringContaining('2026-10-31') }] },
      {
        role: 'user',
        content: [
          { type: 'text', text: expect.stringContaining('"Sonntag 2026-11-01"') },
          { type: 'image_url', image_url: 'data:image/jpeg;base64,Zm90bw==' },
          { type: 'document_url', document_url: 'data:application/pdf;base64,cGRm' },
        ],
      },
    ],
    response_format: {
      type: 'json_schema',
      json_schema: { strict: true, schema: { properties: { tasks: { items: task } } } },
    },
  });
});

// Each row pairs what the model writes with what the pupil's device gets. In the first,
// "mathematik" takes the spelling of the known subject, "Deutsch" is unknown and November has no
// 31st day, so that task keeps only its title; a blank title removes the task. In the second,
// "8.00" becomes "08:00" and "M" becomes "Mathematik".
test.each<[rule: string, kind: AiRequestKind, fromModel: object, answer: object]>([
  [
    'homework needs a title, and keeps only known subjects and days that exist',
    'homework',
    {
      tasks: [
        { title: ' S. 42 ', subjectName: 'mathematik', dueDate: '2026-11-02' },
        { title: 'Aufsatz', subjectName: 'Deutsch', dueDate: '2026-11-31' },
        { title: ' ', subjectName: null, dueDate: null },
      ],
    },
    {
      tasks: [
        { title: 'S. 42', subjectName: 'Mathematik', dueDate: '2026-11-02' },
        { title: 'Aufsatz' },
      ],
    },
  ],
  [
    'times and subject names of a timetable are completed, and impossible lessons left out',
    'timetable',
    {
      assumedTimes: true,
      lessons: [
        modelLesson({ start: '8.00', subjectName: 'M', room: '204' }),
        modelLesson({ weekday: 7 }),
        modelLesson({ end: '07:45' }),
      ],
    },
    { assumedTimes: true, lessons: [{ ...LESSON, subjectName: 'Mathematik', room: '204' }] },
  ],
  [
    'an edited card with an empty side is left out',
    'cardsEdit',
    {
      cards: [
        { ...GO, ...BARE },
        { ...GO, ...BARE, back: '' },
      ],
      message: 'Fertig.',
    },
    { cards: [GO], message: 'Fertig.' },
  ],
  [
    'empty focus areas are left out, and so are verdicts on questions that were not sent',
    'grading',
    {
      perQuestion: [
        { index: 4, verdict: 'wrong', note: null },
        { index: 0, verdict: 'correct', note: null },
      ],
      feedback: 'Weiter so.',
      focusAreas: ['Verben', ''],
    },
    {
      perQuestion: [{ index: 4, verdict: 'wrong' }],
      feedback: 'Weiter so.',
      focusAreas: ['Verben'],
    },
  ],
  ['an unknown page is left out', 'reply', { reply: 'Ja.', page: 'admin' }, { reply: 'Ja.' }],
])('%s', async (_rule, kind, fromModel, answer) => {
  // `toEqual` and not `toMatchObject`, so that a leftover field with null would fail the test.
  expect(await answerOf(kind, fromModel)).toEqual(answer);
});

test('an answer has at most eight steps; names and ids that the request does not contain are left out', async () => {
  // A step from the prompt's own example serves as a valid base, which the invented values then
  // override.
  const [, example] = exampleOf(STEPS_PROMPT).steps;
  const invented = {
    subjects: ['deutsch', 'Magie'],
    targets: ['T1', 'T2'],
    refs: [1, 2],
    page: 'x',
  };
  const { query } = await answerOf('steps', {
    fileText: null,
    steps: Array(9).fill({ ...example, ...invented }),
  });

  // Nine steps were sent, so the last is cut. Of each list only the entry known to the request
  // survives, and "deutsch" gets its proper capital.
  expect(query.steps).toHaveLength(8);
  expect(query.steps[0]).toMatchObject({ subjects: ['Deutsch'], targets: ['T1'], refs: [1] });
  expect(query.steps[0]).not.toHaveProperty('page');
});

test('"ups, meinte freitag" can name the entry of the last order, of which no line is sent', async () => {
  const [, example] = exampleOf(STEPS_PROMPT).steps;
  // `entries` is empty in this request, so "T3" can only be known from `previous`. "T4" is in
  // neither and has to go.
  const steps = [{ ...example, targets: ['T3', 'T4'] }];
  const previous = { intent: 'edit', targets: ['T3'] };
  const { query } = await answerOf('steps', { fileText: null, steps }, { entries: [], previous });
  expect(query.steps).toMatchObject([{ targets: ['T3'] }]);
  expect(JSON.stringify(provider.requests[0].body)).toContain('"enum":["T3"]');
});

test('what the model has read in attached files is added to the document of the request', async () => {
  const { steps } = exampleOf(STEPS_PROMPT);
  const { document } = await answerOf('steps', { fileText: 'Test am 14.10.2026', steps });
  expect(document).toBe('Elternbrief\n\nTest am 14.10.2026');
});

test('the position of the right answer varies', async () => {
  // Twelve questions with options and twelve true-or-false ones, enough for every position and
  // both truth values to turn up.
  const drafts = Array.from({ length: 24 }, (_, index) => ({
    ...QUESTION,
    kind: index < 12 ? 'choice' : 'tf',
    prompt: `Frage ${index}`,
  }));
  const { questions } = await answerOf('exam', { questions: drafts });

  const seen = new Set<unknown>();
  for (const { kind, options, correctIndex, shown, truth } of questions) {
    // A false statement shows "sehen", the first wrong answer that really differs from "gehen".
    if (kind === 'tf') expect(shown).toBe(truth ? 'gehen' : 'sehen');
    else expect([options.length, options[correctIndex]]).toEqual([3, 'gehen']);
    // `??` keeps index 0 and the value false, which `||` would skip. True-or-false questions have
    // no `correctIndex`, so their `truth` is collected.
    seen.add(correctIndex ?? truth);
  }
  expect(seen).toEqual(new Set([0, 1, 2, true, false]));
});

test('a question without wrong answers is answered by typing, one about an unknown card is left out', async () => {
  const drafts = [
    { ...QUESTION, cardIndex: 3 },
    { ...QUESTION, wrongAnswers: [] },
  ];
  const { questions } = await answerOf('exam', { questions: drafts });
  // The array must match in length too, so this also proves that the question about card 3 is
  // gone.
  expect(questions).toMatchObject([{ cardIndex: 0, kind: 'write' }]);
});

test.each<AiRequestKind>([
  'homework',
  'timetable',
  'timetableEdit',
  'cardsEdit',
  'exam',
  'grading',
  'steps',
  'reply',
])('%s: the example answer in the prompt is accepted', async (kind) => {
  // The answer is built when the request arrives, because `lastPrompt` reads the prompt from that
  // very request. This ties each example to its schema: changing one without the other fails here.
  provider.answerWith(() => completion(exampleOf(lastPrompt())));
  expect((await sendAiRequest(backend, ada, kind)).status).toBe(200);
});

// "Geheimnis" marks text that came from the provider and must not reach the log.
test.each<[fault: string, kind: AiRequestKind, answer: () => Response | Promise<Response>]>([
  ['broken JSON', 'homework', () => completion('{"tasks": [Geheimnis')],
  ['a wrong shape', 'homework', () => completion({ tasks: 'Geheimnis' })],
  ['no choice', 'grading', () => Response.json({ choices: [] })],
  ['no usable question', 'exam', () => completion({ questions: [] })],
  ['no card left', 'cardsEdit', () => completion({ cards: [], message: '' })],
  // An edited timetable replaces the old one, so the lesson cannot just be left out.
  ['a broken lesson', 'timetableEdit', () => completion({ lessons: [modelLesson({ end: '' })] })],
  ['429', 'steps', () => Response.json({ message: 'Geheimnis' }, { status: 429 })],
  ['429 before a stream', 'deck', () => new Response(null, { status: 429 })],
  ['no answer', 'timetable', () => new Promise(() => {})],
])('%s: 502, no quota used, no text logged', async (fault, kind, answer) => {
  // The provider's promise never settles in this case, so only the time limit can end the request.
  if (fault === 'no answer') settings.AI_TIMEOUT_MS = '50';
  provider.answerWith(answer);
  const response = await sendAiRequest(backend, ada, kind);

  expect([response.status, await response.json()]).toEqual([502, { error: NO_ANSWER }]);
  expect(await useCount()).toBe(0);
  expect(logged).toHaveBeenCalledOnce();
  // Looks for a shorter piece than "Geheimnis", since an error message for broken JSON may quote
  // only part of the text.
  expect(String(logged.mock.calls)).not.toContain('Geheim');
});

test('each card is sent while the model is still writing, and the whole deck at the end', async () => {
  const { model, readUntil } = await startDeck();
  // The list is still open at this point, so the card can only arrive if it is read from
  // unfinished JSON.
  model.write(DECK_START);
  expect(await readUntil('"card"')).toEqual([
    { type: 'status', status: 'reading' },
    { type: 'status', status: 'writing' },
    { type: 'card', card: GO, index: 0 },
  ]);

  const group = { kind: 'box', title: 'Bahnhof', cards: [{ front: 'train', back: 'Zug' }] };
  model.write(`],"groups":[${JSON.stringify(group)}]}`);
  model.finish();
  const deck = { version: 1, kind: 'merkheft-deck', name: 'Unit 3', frontLabel: 'Englisch' };
  // The first three events were checked above, and `readUntil` returns them again. The use is
  // counted only once the deck is complete.
  expect((await readUntil('"done"')).slice(3)).toEqual([
    {
      type: 'done',
      deck: { ...deck, vocab: true, cards: [GO], groups: [{ ...group, id: 'group-1' }] },
    },
  ]);
  expect(await useCount()).toBe(1);
});

// In the first two rows one card has already been sent and the half-written second one is dropped
// without an error. In the third the stream ends before any card, so the pupil has nothing and
// gets the error.
test.each<[end: 'cut' | 'finish', start: string, lastEvent: string, events: object[]]>([
  ['cut', `${DECK_START},{"front":"to s`, 'card', []],
  ['finish', `${DECK_START},{"front":"to s`, 'card', []],
  ['cut', '{"name":"Un', 'writing', [{ type: 'error', error: NO_ANSWER }]],
])(
  'a stream that ends early (%s, after %s) uses no quota, and is an error only without a card',
  async (end, start, lastEvent, events) => {
    const { model, readUntil } = await startDeck();
    model.write(start);
    // Waits until the backend has handled the text; ending the stream earlier would leave open
    // which events came before the end.
    const before = await readUntil(`"${lastEvent}"`);
    model[end]();

    // "its end" is not the name of an event, so `readUntil` reads on until the stream is done.
    expect((await readUntil('its end')).slice(before.length)).toEqual(events);
    expect(await useCount()).toBe(0);
  },
);

test('the list scanner finds cards however the text is split, and ignores brackets in strings', () => {
  // Quotes, brackets and backslashes inside strings must not count as structure. The emoji
  // consists of two UTF-16 units, which `split('')` tears apart.
  const cards = [{ front: 'a "}] \\', back: '{"cards":[' }, { front: '😀' }];
  // The word "cards" also occurs as a value and as a key inside `groups`; only the list at the top
  // level may be reported. The indent adds white space between the tokens.
  const json = JSON.stringify({ name: 'cards', groups: [{ cards }], cards, more: [{}] }, null, 1);
  // One scanner gets the text character by character, so it has to keep its state between calls.
  const found = json.split('').flatMap(createListScanner('cards'));
  expect(found.map((card) => JSON.parse(card))).toEqual(cards);
});

test('a word is read aloud in the voice of its language, and refused if no voice is set', async () => {
  provider.answerWith(() => Response.json({ audio_data: btoa('sound') }));
  expect(await (await sendAiRequest(backend, ada, 'speech')).text()).toBe('sound');
  expect((await sendAiRequest(backend, ada, 'speech', { lang: 'fr-FR' })).status).toBe(502);

  const body = { model: 'speaker', input: 'house', voice_id: 'emma', response_format: 'mp3' };
  // Exactly one request is recorded: the French one was refused before anything was sent.
  expect(provider.requests).toMatchObject([{ path: '/v1/audio/speech', body }]);
});

test('without a key nothing is sent to the provider', async () => {
  // Calls the model directly, without the backend. The spread makes a copy, so the shared settings
  // keep their key for other tests.
  const model = providerModel({ ...settings, AI_API_KEY: '' });
  await expect(model.speak('house', 'en-GB')).rejects.toThrow('AI_API_KEY');
  expect(provider.requests).toEqual([]);
});

/**
 * Does not check the status: a failed request returns its error body, which then fails the
 * comparison in the test.
 */
async function answerOf(kind: AiRequestKind, fromModel: object, fields?: object) {
  provider.answerWith(() => completion(fromModel));
  return (await sendAiRequest(backend, ada, kind, fields)).json();
}

/** Requests a deck. The test then writes the model's answer through `model`. */
async function startDeck() {
  const model = streamedCompletion();
  provider.answerWith(() => model.response);
  // Has to return while the body is still open, since the test writes the model's text afterwards.
  const { body } = await sendAiRequest(backend, ada, 'deck');
  const reader = body?.pipeThrough(new TextDecoderStream()).getReader();
  // Kept between calls, so each `readUntil` returns the events from the very beginning and callers
  // slice off those they know.
  let received = '';

  async function readUntil(word: string) {
    // Returns without reading if the word has already arrived.
    while (!received.includes(word)) {
      const piece = await reader?.read();
      if (!piece || piece.done) break;
      received += piece.value;
    }
    return eventsOf(received);
  }
  return { model, readUntil };
}

function lastPrompt(): string {
  const [{ body }] = provider.requests.slice(-1);
  // `chatRequest` puts the system prompt first, before the pupil's material.
  return (body as { messages: { content: { text: string }[] }[] }).messages[0].content[0].text;
}

/** The example answer with which every prompt ends. */
function exampleOf(prompt: string) {
  // Works only while a prompt ends with its example on a single line and without a line break
  // after it.
  return JSON.parse(prompt.slice(prompt.lastIndexOf('\n')));
}

async function useCount(): Promise<number> {
  return (await backend.sql('select id from ai_uses')).length;
}
