// Simple answers that the local backend gives in place of the AI model while no key is set.
import { Buffer } from 'node:buffer';
import { daysAfter } from '../functions/ai/calendar.ts';
import type { AiModel, ModelQuestion, ModelTask } from '../functions/ai/model.ts';
import type { CardsEditRequest, DeckRequest } from '../functions/ai-cards.ts';
import type { GradingRequest } from '../functions/ai-grade.ts';
import type { HomeworkRequest } from '../functions/ai-homework.ts';
import type { TimetableEditRequest, TimetableRequest } from '../functions/ai-schedule.ts';
import type { ExamRequest } from '../functions/ai-test.ts';

const SUBJECTS = ['Mathematik', 'Deutsch', 'Englisch', 'Sport'];
const PERIODS = [
  { start: '08:00', end: '08:45' },
  { start: '08:45', end: '09:30' },
];

const PAGE_CARDS = [
  { front: 'house', back: 'Haus' },
  { front: 'tree', back: 'Baum' },
  { front: 'to go', back: 'gehen' },
];
const PAGE_GROUPS = [
  { kind: 'box', title: 'At the station', cards: [{ front: 'platform', back: 'Bahnsteig' }] },
  { kind: 'cut', title: 'Nachbarseite', cards: [{ front: 'river', back: 'Fluss' }] },
  { kind: 'derived', title: 'Weitere Wörter', cards: [{ front: 'housework', back: 'Hausarbeit' }] },
];

// biome-ignore format: only the intent matters
const CHAT_STEP = {
  intent: 'chat', status: 'open', limit: 0, shift: 0, subjects: [], refs: [], targets: [], options: [],
  quote: null, from: null, to: null, date: null, search: null, title: null, kind: null, page: null,
  color: null, teacher: null, room: null, ask: null,
};

/** An MPEG frame with 26 ms of silence: its header, filled up with zeros. */
const SILENT_FRAME = Buffer.concat([Buffer.from('fffb10c4', 'hex')], 104);

/** Each function gets the material of its task, and returns an answer that fits its schema. */
const ANSWERS: Record<ModelTask, (material: never, fileCount: number) => object> = {
  homework,
  timetable,
  timetable_edit: ({ lessons }: TimetableEditRequest) => ({ lessons }),
  deck,
  cards_edit: ({ cards }: CardsEditRequest) => ({ cards, message: 'Erledigt.' }),
  exam,
  grading,
  steps: () => ({ fileText: null, steps: [CHAT_STEP] }),
  reply: () => ({ reply: 'Dazu habe ich gerade keine Antwort.', page: null }),
};

export const STAND_IN_MODEL: AiModel = {
  answer: async (question) => answerText(question),
  stream: async (question) => inPieces(answerText(question)),
  speak: async () => Buffer.concat(Array(10).fill(SILENT_FRAME)),
};

function answerText({ task, material, files = [] }: ModelQuestion): string {
  return JSON.stringify(ANSWERS[task](material as never, files.length));
}

async function* inPieces(text: string): AsyncGenerator<string> {
  yield* text.split(/(?<=\})/);
}

function homework({ subjects, today }: HomeworkRequest, fileCount: number) {
  const tasks = Array.from({ length: fileCount }, (_, index) => ({
    title: `Aufgabe ${index + 1}`,
    subjectName: subjects[0] ?? null,
    dueDate: daysAfter(today, 1),
  }));
  return { tasks };
}

function timetable({ subjects }: TimetableRequest) {
  const names = subjects.length > 0 ? subjects.map(({ name }) => name) : SUBJECTS;
  const lessons = [1, 2, 3, 4, 5]
    .flatMap((weekday) => PERIODS.map((period) => ({ weekday, ...period })))
    .map((slot, index) => ({
      ...slot,
      subjectName: names[index % names.length],
      room: null,
      teacher: null,
    }));
  return { assumedTimes: false, lessons };
}

function deck({ text }: DeckRequest, fileCount: number) {
  const lines = (text ?? '').split('\n').filter((line) => line.trim());
  const typedCards = lines.map((line) => {
    const [, front = line, back = 'Antwort'] = line.match(/^(.+?)(?: – | - |=)(.+)/) ?? [];
    return { front, back };
  });
  const cards = fileCount > 0 ? [...typedCards, ...PAGE_CARDS] : typedCards;
  return {
    name: '',
    frontLabel: null,
    backLabel: null,
    cards: cards.map((card) => ({ ...card, note: null, topic: null })),
    groups: fileCount > 0 ? PAGE_GROUPS : [],
  };
}

function exam({ cards, direction, frontLabel = '', backLabel = '' }: ExamRequest) {
  const questions = cards.map((card, cardIndex) => {
    const isReversed = direction === 'back-front' || (direction === 'mixed' && cardIndex % 2 === 1);
    const [asked, wanted] = isReversed
      ? (['back', 'front'] as const)
      : (['front', 'back'] as const);
    const kind = ['choice', 'write', 'tf'][cardIndex % 3];
    const labels = { front: frontLabel, back: backLabel };
    return {
      cardIndex,
      kind,
      prompt: card[asked],
      label: labels[kind === 'choice' ? asked : wanted],
      answer: card[wanted],
      wrongAnswers: cards.filter((other) => other !== card).map((other) => other[wanted]),
    };
  });
  return { questions };
}

function grading({ items }: GradingRequest) {
  const perQuestion = items.map(({ index, expected, mechanicalCorrect }) => ({
    index,
    verdict: mechanicalCorrect ? 'correct' : 'wrong',
    note: mechanicalCorrect ? null : expected,
  }));
  const rightCount = items.filter(({ mechanicalCorrect }) => mechanicalCorrect).length;
  return { perQuestion, feedback: `${rightCount} von ${items.length} richtig.`, focusAreas: [] };
}
