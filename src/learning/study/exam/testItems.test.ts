import { expect, test } from 'vitest';
import type { Flashcard } from '#/data/model/records.ts';
import { buildFlashcard } from '#/testing/buildRecords.ts';
import { drawTest } from './testItems.ts';
import { readTestQuestion } from './testQuestions.ts';

const ASKING = { direction: 'front-back', salt: '0.5' } as const;

function questionsOf(pool: Flashcard[], limit: number) {
  const { cards, itemAt } = drawTest(pool, pool, limit, ASKING);
  return cards.map((_, index) => itemAt(index));
}

test('the kinds of question take turns, and wrong options also come from cards that are not asked', () => {
  const cards = Array.from({ length: 12 }, (_, index) =>
    buildFlashcard({ front: `word ${index}`, back: `Wort ${index}` }),
  );
  expect(questionsOf(cards, 4).map(({ kind }) => kind)).toEqual([
    'choice',
    'write',
    'tf',
    'choice',
  ]);
  expect(questionsOf(cards, 1)).toMatchObject([{ options: { length: 4 } }]);
});

test.each([
  ['true and false statements', 'word', 'Wort', [false, true]],
  ['only true statements when all answers are the same', 'word', '', [true]],
  ['only true statements when all questions are the same', '', 'Wort', [true]],
])('a test contains %s', (_case, front, back, truths) => {
  const cards = Array.from({ length: 120 }, (_, index) =>
    buildFlashcard({
      front: front ? `${front} ${index}` : 'house',
      back: back ? `${back} ${index}` : 'Haus',
    }),
  );
  const statements = questionsOf(cards, 0).filter((item) => item.kind === 'tf');
  expect([...new Set(statements.map(({ truth }) => truth))].sort()).toEqual(truths);
  expect(statements.filter(({ truth, shown, card }) => truth !== (shown === card.back))).toEqual(
    [],
  );
});

test.each<[rule: string, entry: object, answer: string | undefined]>([
  ['a blank option before the index', { options: ['', 'B', 'C'], correctIndex: 1 }, 'B'],
  [
    'a blank option at the index: the next one is right',
    { options: ['A', '', 'C'], correctIndex: 1 },
    'C',
  ],
  ['a single option', { options: ['A', 7], correctIndex: 0 }, undefined],
  ['an index outside the options', { options: ['A', 'B'], correctIndex: 2 }, undefined],
  ['a fractional index', { options: ['A', 'B'], correctIndex: 0.5 }, undefined],
  ['a typed answer', { kind: 'write', answer: ' Haus ' }, 'Haus'],
  ['a blank prompt', { kind: 'write', answer: 'Haus', prompt: ' ' }, undefined],
  ['a statement without its truth', { kind: 'tf', answer: 'Haus', shown: 'Baum' }, undefined],
])('a question of the AI with %s', (_rule, entry, answer) => {
  const question = readTestQuestion({ cardIndex: 0, kind: 'choice', prompt: 'house', ...entry });
  expect(question?.answer).toBe(answer);
});
