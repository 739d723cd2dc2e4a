import type { TestBackend, TestUser } from './startTestBackend.ts';

const PHOTO = { mime: 'image/jpeg', data: 'Zm90bw==' };
const PDF = { mime: 'application/pdf', data: 'cGRm' };

const CONVERSATION = {
  question: 'Lösch den Aufsatz',
  history: [],
  events: [],
  pages: [{ id: 'noten', label: 'Noten' }],
  today: '2026-10-05',
};
const CARDS = [
  { front: 'to go', back: 'gehen' },
  { front: 'to see', back: 'sehen' },
  { front: 'house', back: 'Haus' },
];
const ITEM = { term: 'to go', prompt: 'to go', expected: 'gehen' };
const HOMEWORK = { subjects: ['Mathematik'], today: '2026-10-31', files: [PHOTO, PDF] };

/** A valid request of each kind: the function's name and the body. */
export const AI_REQUESTS = {
  homework: ['ai-homework', { ...HOMEWORK, mode: 'photo' }],
  scribble: ['ai-homework', { ...HOMEWORK, mode: 'handwriting' }],
  timetable: ['ai-schedule', { subjects: [{ name: 'Mathematik', short: 'M' }], files: [PHOTO] }],
  timetableEdit: [
    'ai-schedule',
    {
      mode: 'edit',
      subjects: [],
      lessons: [{ weekday: 1, start: '08:00', end: '08:45', subjectName: 'Kunst', room: '12' }],
      instruction: 'alles 5 Minuten früher',
    },
  ],
  deck: ['ai-cards', { mode: 'vocab', style: 'learn', text: 'a – b\n\nc=d\ne', files: [PHOTO] }],
  cardsEdit: ['ai-cards', { mode: 'edit', wish: 'nur Verben', cards: CARDS }],
  exam: ['ai-test', { cards: CARDS, direction: 'front-back' }],
  grading: [
    'ai-grade',
    { items: [{ ...ITEM, index: 4, given: 'sehen', mechanicalCorrect: false }] },
  ],
  steps: [
    'ai-assistant',
    {
      ...CONVERSATION,
      document: 'Elternbrief',
      files: [PHOTO],
      entries: ['T1 Hausaufgabe · Deutsch · „Aufsatz“ · Di., 06.10.'],
      subjects: [{ name: 'Deutsch', short: '' }],
      previous: null,
      shown: ['Aufgabe'],
      taskKinds: [{ id: 'hausaufgabe', label: 'Hausaufgabe' }],
      testKinds: [],
    },
  ],
  reply: ['ai-assistant', { ...CONVERSATION, mode: 'reply', facts: [] }],
  speech: ['tts', { text: 'house', lang: 'en-GB' }],
} satisfies Record<string, [string, object]>;

export type AiRequestKind = keyof typeof AI_REQUESTS;

/** Sends the request of this kind with some `fields` replaced, signed out if `user` is null. */
export async function sendAiRequest(
  backend: TestBackend,
  user: TestUser | null,
  kind: AiRequestKind,
  fields?: object,
): Promise<Response> {
  const [name, body] = AI_REQUESTS[kind];
  const login = await user?.client.auth.getSession();
  return fetch(`${backend.url}/functions/v1/${name}`, {
    method: 'POST',
    headers: { authorization: `Bearer ${login?.data.session?.access_token ?? backend.anonKey}` },
    body: JSON.stringify({ ...body, ...fields }),
  });
}

export function eventsOf(stream: string): unknown[] {
  return [...stream.matchAll(/^data: (.*)\n\n/gm)].map(([, json]) => JSON.parse(json));
}
