import { expect, test } from 'vitest';
import { createReviewTracker } from '#/learning/study/session/reviewTracker.ts';
import type { Flashcard } from '../model/records.ts';
import {
  averageDailyReviews,
  boxCounts,
  cardDueAt,
  cardReviewsAsSessions,
  cardsInBox,
  deckMastery,
  dueCards,
  isCardDue,
  LEARNING_DAY_MS,
  leitnerReview,
  type ReviewOutcome,
} from './leitner.ts';

const time = new Date(2026, 10, 20, 18).getTime();

function buildCard(fields: Partial<Flashcard> = {}): Flashcard {
  return {
    id: 'card',
    deckId: 'deck',
    front: 'Hund',
    back: 'dog',
    box: 1,
    correctCount: 0,
    wrongCount: 0,
    createdAt: 0,
    ...fields,
  };
}

test.each<[box: number, outcome: ReviewOutcome, next: number, correct: number, wrong: number]>([
  [2, 'correct', 3, 1, 0],
  [5, 'correct', 5, 1, 0],
  [0, 'correct', 2, 1, 0],
  [3, 'partial', 3, 0, 0],
  [4, 'wrong', 1, 0, 1],
])('a card of box %i answered "%s" moves to box %i', (box, outcome, next, correct, wrong) => {
  expect(leitnerReview(buildCard({ box }), outcome, time)).toEqual({
    box: next,
    reviewedAt: time,
    correctCount: correct,
    wrongCount: wrong,
  });
});

test.each<[rule: string, hour: number, outcome: ReviewOutcome, box: number, dueDay: number]>([
  ['right on the same evening changes nothing', 21, 'correct', 3, 23],
  ['partly right on the day before changes nothing', 71, 'partial', 3, 23],
  ['wrong on the same evening moves it back', 21, 'wrong', 1, 20],
  ['right on the day moves it on, even hours earlier', 79, 'correct', 4, 30],
])(
  'a card that was reviewed at 18:00 and rests for 3 days: %s',
  (_rule, hour, outcome, box, dueDay) => {
    const card = buildCard({ box: 3, reviewedAt: time });
    const reviewed = {
      ...card,
      ...leitnerReview(card, outcome, new Date(2026, 10, 20, hour).getTime()),
    };
    expect(reviewed.box).toBe(box);
    expect(new Date(cardDueAt(reviewed)).getDate()).toBe(dueDay);
  },
);

test('a card is due if it was never reviewed, is in the first box, or has waited as long as its box demands', () => {
  const card = buildCard({ box: 3, reviewedAt: time });
  const dueAt = time + 3 * LEARNING_DAY_MS;
  expect(isCardDue(card, dueAt - 1)).toBe(false);
  expect(isCardDue(card, dueAt)).toBe(true);
  expect(isCardDue(buildCard({ box: 5 }), time)).toBe(true);
  expect(isCardDue(buildCard({ box: 0, reviewedAt: time }), time)).toBe(true);
});

test('due cards are sorted by box and otherwise keep their order', () => {
  const cards = [2, 1, 2].map((box, index) => buildCard({ id: String(index), box }));
  const resting = buildCard({ id: 'resting', box: 2, reviewedAt: time });
  expect(dueCards([resting, ...cards], time).map(({ id }) => id)).toEqual(['1', '0', '2']);
});

test('an invalid box number is treated as the nearest valid one', () => {
  const cards = [0, 1, 5, 7].map((box) => buildCard({ box }));
  expect(boxCounts(cards)).toEqual([2, 0, 0, 0, 2]);
  expect(cardsInBox(cards, 5)).toEqual(cards.slice(2));
  expect(deckMastery(cards)).toBe(0.5);
  expect(deckMastery([])).toBe(0);
});

test('a card review becomes a session of 1 ms, so that its day counts as a study day', () => {
  expect(cardReviewsAsSessions([buildCard(), buildCard({ reviewedAt: time })])).toEqual([
    { startedAt: time, focusedMs: 1 },
  ]);
});

test.each([
  ['days without a review are left out', [0, 0, 0, 0, 3, 3], 3],
  ['a review 29 days ago is included, reviews 30 days ago are not', [29, 30, 30, 30], 1],
  ['no review in the last 30 days', [31], 0],
])('averageDailyReviews: %s', (_rule, daysAgo, average) => {
  const cards = daysAgo.map((days) =>
    buildCard({ reviewedAt: new Date(2026, 10, 20 - days, 8).getTime() }),
  );
  expect(averageDailyReviews(cards, time)).toBe(average);
});

test('only the first answer to a card in a session counts, unless it is overruled or undone', () => {
  const tracker = createReviewTracker();
  const card = buildCard({ box: 3, correctCount: 4, wrongCount: 1 });
  expect(tracker.overrule(card.id, 'correct')).toBeNull();

  expect(tracker.first(card)).toBe(true);
  expect(tracker.first({ ...card, box: 1, wrongCount: 2 })).toBe(false);
  expect(tracker.overrule(card.id, 'correct')).toMatchObject({
    box: 4,
    correctCount: 5,
    wrongCount: 1,
  });

  expect(tracker.undo(card.id)).toStrictEqual({
    box: 3,
    reviewedAt: undefined,
    correctCount: 4,
    wrongCount: 1,
  });
  expect(tracker.undo(card.id)).toBeNull();
  expect(tracker.first(card)).toBe(true);
});
