import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { startTestBackend, type TestBackend } from '../../../backend/testing/startTestBackend.ts';
import { NO_CONNECTION } from '../clients/connectionFailure.ts';
import { knownAiQuota } from './aiQuotaService.ts';
import { readAiEvents, requestAi, requestAiStream } from './aiRequestService.ts';

const OPTIONS = { failureText: 'Das ging schief.', logSource: 'ai-cards' };
const DECK = { mode: 'cards', style: 'learn', text: 'Größe = size', files: [] };

const account = vi.hoisted(() => ({ url: '', client: null as unknown }));

vi.mock('../clients/backend.ts', () => ({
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

test('a streamed response yields its events, and the quota is updated afterwards', async () => {
  const { body } = await requestAiStream('ai-cards', DECK, OPTIONS);
  const events = body && (await eventsOf(body));

  expect(events).toMatchObject([{}, { card: { front: 'Größe', back: 'size' } }, { type: 'done' }]);
  await expect.poll(() => knownAiQuota().quota).toMatchObject({ limit: 100, remaining: 99 });
});

test.each<[answer: object, message: string]>([
  [{ status: 429, json: { error: 'Aufgebraucht.' } }, 'Aufgebraucht.'],
  [{ status: 500, chunks: ['<html>'] }, OPTIONS.failureText],
  [{ drop: true }, NO_CONNECTION],
])('%j causes a German error, a log entry and a quota refresh', async (answer, message) => {
  const before = knownAiQuota();
  await backend.dev('answers', { target: 'functions/ai-cards', ...answer });
  await expect(requestAi('ai-cards', DECK, OPTIONS)).rejects.toThrow(message);

  await expect.poll(() => knownAiQuota() === before).toBe(false);
  await expect
    .poll(() => backend.sql('select level, source, message from app_events'))
    .toEqual([{ level: 'error', source: 'ai-cards', message }]);
});

test('a request without a login fails before anything is sent', async () => {
  account.client = backend.newClient();
  await expect(requestAi('ai-cards', DECK, OPTIONS)).rejects.toThrow('Nicht angemeldet.');
  expect(await backend.dev('requests?target=functions/ai-cards')).toEqual([]);
});

test('a request without an answer fails after a time, and a silent stream ends with what has arrived', async () => {
  const limit = AbortSignal.timeout(0);
  vi.spyOn(AbortSignal, 'timeout').mockReturnValueOnce(limit);
  await backend.dev('answers', { target: 'functions/ai-cards', delayMs: 5000 });
  await expect(requestAi('ai-cards', DECK, OPTIONS)).rejects.toThrow(NO_CONNECTION);

  vi.useFakeTimers();
  const bytes = new TextEncoder().encode('data: 1\n');
  const events = eventsOf(new ReadableStream({ start: (stream) => stream.enqueue(bytes) }));
  await vi.runAllTimersAsync();
  vi.useRealTimers();
  expect(await events).toEqual([1]);
});

test('readAiEvents reads the JSON of each complete data line, even if chunks end within it', async () => {
  const text = ': hi\nevent: x\ndata: "Füße"\r\n\ndata: {broken\ndata:\n data:2\ndata: 3';
  const bytes = [...new TextEncoder().encode(text)];
  const stream = new ReadableStream({
    start(controller) {
      for (const byte of bytes) controller.enqueue(Uint8Array.of(byte));
      controller.close();
    },
  });
  expect(await eventsOf(stream)).toEqual(['Füße', 2]);
});

async function eventsOf(stream: ReadableStream<Uint8Array>): Promise<unknown[]> {
  const events: unknown[] = [];
  for await (const event of readAiEvents(stream)) events.push(event);
  return events;
}
