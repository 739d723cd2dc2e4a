import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';

import { german, january, MY_SUBJECTS, maths, NOW } from '#/testing/askingPupil.ts';
import { buildGrade, buildTask } from '#/testing/buildRecords.ts';
import { BAVARIAN_GRADING as config } from '#/testing/gradingSettings.ts';
import {
  startTestBackend,
  type TestBackend,
} from '../../../../backend/testing/startTestBackend.ts';
import { queryOf } from '../query.ts';
import {
  type ChatContext,
  type MessageToUnderstand,
  replyToMessage,
  understandMessage,
} from './assistantService.ts';
import { buildEntryCodes } from './entryCodes.ts';
import { SOLVE_HINT } from './refineSteps.ts';

const TARGET = 'functions/ai-assistant';
const LONG_CHAT: ChatContext = {
  history: Array(9).fill({ role: 'user', text: 'Hallo' }),
  events: Array(6).fill('Seite „Noten“ öffnen → bestätigt und ausgeführt'),
};

const essay = buildTask({ title: 'Aufsatz', subjectId: german.id, dueDate: january(16) });
const poster = buildTask({ title: 'Plakat', kind: 'todo' });
const exam = buildGrade({
  subjectId: maths.id,
  kind: 'klausur',
  isPending: true,
  date: january(14),
});
const entries = buildEntryCodes([poster, essay], [exam], MY_SUBJECTS, config, NOW);

const account = vi.hoisted(() => ({ url: '', client: null as unknown }));

vi.mock('#/data/clients/backend.ts', () => ({
  get BACKEND_URL() {
    return account.url;
  },
  BACKEND_KEY: 'public',
  mayHaveSession: () => true,
  openBackend: async () => account.client,
}));

let backend: TestBackend;

beforeAll(async () => {
  backend = await startTestBackend();
  account.url = backend.url;
});
beforeEach(async () => {
  await backend.reset();
  account.client = (await backend.signUp('ada@example.de', '2000-01-01')).client;
});
afterAll(() => backend.close());

test('the backend accepts the requests to understand and to answer a message, however long it and its context are', async () => {
  const message = 'Erzähl was. '.repeat(60);
  const understood = await understand(message, {
    subjects: Array(50).fill({ ...maths, short: undefined }),
    shown: Array(30).fill({ type: 'task', id: essay.id }),
    previous: { query: queryOf('tasks'), entries: entries.byCode },
    attachments: {
      document: 'x'.repeat(7000),
      files: Array(5).fill({ mime: 'image/jpeg', data: 'AAAA' }),
    },
  });
  expect(understood).toMatchObject({ steps: [{ intent: 'chat' }], hint: null });
  expect(await reply(message)).toEqual({ text: 'Dazu habe ich gerade keine Antwort.', page: null });
});

test('the AI gets to read the entries that an order to change some can mean, and none with other messages', async () => {
  await understand('Verschieb alles um einen Tag');
  await understand('Lösch den Aufsatz');
  await understand('Den Aufsatz versteh ich gar nicht');
  const lines = [
    'T1 Hausaufgabe · Deutsch · „Aufsatz“ · Fr., 16.01.',
    'T2 Todo · ohne Fach · „Plakat“ · ohne Datum',
    'P1 Klausur · Mathematik · Mi., 14.01.',
  ];
  expect(await backend.dev(`requests?target=${TARGET}`)).toMatchObject([
    { body: { entries: lines } },
    { body: { entries: [lines[0]] } },
    { body: { entries: [] } },
  ]);
});

test('a code is ignored unless the AI has read its entry', async () => {
  await prepare({ json: { query: { intent: 'delete', targets: ['T1', 'T2'] } } });
  const { steps } = await understand('Lösch den Aufsatz');
  expect(steps).toMatchObject([{ targets: ['T1'] }]);
});

test('a correction finds the open entries of the last answer, although their codes have changed', async () => {
  const doneSince = buildTask({ title: 'S. 42', subjectId: maths.id, dueDate: january(15) });
  const before = buildEntryCodes([doneSince, essay, poster], [], MY_SUBJECTS, config, NOW);
  const previous = { query: queryOf('edit', { targets: ['T1', 'T2'] }), entries: before.byCode };
  await prepare({ json: { query: { intent: 'edit' } } });

  const { steps } = await understand('Nein, auf Montag', { previous });
  expect(steps).toMatchObject([{ targets: ['T1'], date: '2026-01-19' }]);
});

test('a correction ignores the list position that the last order named, because the list has changed', async () => {
  const previous = { query: queryOf('edit', { refs: [1] }), entries: entries.byCode };
  const shown = [essay, poster].map(({ id }) => ({ type: 'task' as const, id }));
  await prepare({ json: { query: { intent: 'edit' } } });

  const { steps } = await understand('Nein, das auf Montag', { previous, shown });
  expect(steps).toMatchObject([{ targets: [], refs: [], date: '2026-01-19' }]);
});

test('a date that the model read in a photo is used', async () => {
  const query = { steps: [{ intent: 'create_task', quote: 'Ausflug 20.01.2026' }] };
  await prepare({ json: { query, document: 'Ausflug 20.01.2026' } });
  expect((await understand('Trag das ein')).steps).toMatchObject([{ date: '2026-01-20' }]);
});

test.each<[answer: object, message: string]>([
  [{ status: 429, json: { error: 'Aufgebraucht.' } }, 'Aufgebraucht.'],
  [{ drop: true }, 'pultino KI ist gerade nicht erreichbar. Versuch es später noch einmal.'],
  [{ json: {} }, 'pultino KI hat keine Antwort geliefert.'],
])('the answer %j fails with a German message', async (answer, message) => {
  await prepare(answer);
  await expect(understand('Erzähl was')).rejects.toThrow(message);
});

test.each<[json: object, shown: object]>([
  [
    { reply: 'Klar, teile erst. Es kommt 2 heraus.', page: 'lernen' },
    { text: 'Teile erst.', page: { path: '/lernen' } },
  ],
  [
    { reply: 'Okay!', page: '/admin' },
    { text: 'Okay!', page: null },
  ],
])('the reply %j is tidied before it is shown', async (json, shown) => {
  await prepare({ json });
  expect(await reply('Löse 4x = 8')).toMatchObject(shown);
});

test('an empty reply gives null', async () => {
  vi.spyOn(console, 'warn').mockImplementationOnce(() => {});
  await prepare({ json: { reply: ' ' } });
  expect(await reply('Erzähl was')).toBeNull();
});

function prepare(answer: object) {
  return backend.dev('answers', { target: TARGET, ...answer });
}

function understand(message: string, fields?: Partial<MessageToUnderstand>) {
  return understandMessage({
    message,
    subjects: MY_SUBJECTS,
    config,
    shown: [],
    chat: LONG_CHAT,
    order: '',
    entries,
    previous: null,
    now: NOW,
    ...fields,
  });
}

function reply(message: string) {
  return replyToMessage({
    message,
    chat: LONG_CHAT,
    hint: SOLVE_HINT,
    now: NOW,
  });
}
