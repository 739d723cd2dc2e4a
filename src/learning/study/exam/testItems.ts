import type { ReviewOutcome } from '#/data/decks/leitner.ts';
import type { Flashcard } from '#/data/model/records.ts';
import { answerOutcome, checkAnswer, type Tolerance } from '../answers/checkAnswer.ts';
import { splitPronunciation } from '../answers/pronunciation.ts';
import { type Asking, resolveCardSides } from '../card/cardSides.ts';
import { drawSample, saltedCoin } from '../card/chance.ts';
import { buildChoiceOptions } from '../card/choiceOptions.ts';
import type { Question, TestQuestion } from './testQuestions.ts';

const KIND_CYCLE = ['choice', 'write', 'tf'] as const;

/** One question of a test, with the card that it is about. */
export type TestItem = Question & { card: Flashcard };

/** The position of the picked option, the typed text, or "Stimmt" as true. */
export type TestAnswer = number | string | boolean;

export interface AiGradeItem {
  index: number;
  /** The front of the card. */
  term: string;
  prompt: string;
  expected: string;
  given: string;
  /** Our own judgement. */
  mechanicalCorrect: boolean;
}

/** Questions about `limit` random cards; 0 means all. Wrong answers come from all cards. */
export function buildTestItems(cards: Flashcard[], limit: number, asking: Asking): TestItem[] {
  return drawSample(cards, limit).map((card, index) => {
    const { prompt, promptLabel, answer } = resolveCardSides(card, asking);
    const common = { card, prompt, label: promptLabel, answer };
    const kind = KIND_CYCLE[index % KIND_CYCLE.length];
    if (kind === 'write') return { ...common, kind };
    if (kind === 'choice') return { ...common, kind, ...buildChoiceOptions(card, cards, asking) };

    const isTrue = saltedCoin(`${card.id}:tf`, asking.salt);
    const options = isTrue ? [] : buildChoiceOptions(card, cards, asking, 2).options;
    const shown = options.find((option) => option !== answer) ?? answer;
    return { ...common, kind, shown, truth: shown === answer };
  });
}

/** `sources` are the cards that the AI was given. */
export function aiTestItems(questions: TestQuestion[], sources: Flashcard[]): TestItem[] {
  return questions.map((question) => ({ ...question, card: sources[question.cardIndex] }));
}

/** All but "wrong" scores a point. */
export function testOutcome(
  item: TestItem,
  given: TestAnswer | undefined,
  tolerance: Tolerance,
): ReviewOutcome {
  switch (item.kind) {
    case 'choice':
      return given === item.correctIndex ? 'correct' : 'wrong';
    case 'tf':
      return given === item.truth ? 'correct' : 'wrong';
    case 'write':
      return answerOutcome(checkAnswer(answerText(item, given), item.answer, tolerance));
  }
}

export function aiGradeItems(
  items: TestItem[],
  answers: ReadonlyMap<number, TestAnswer>,
  outcomes: ReviewOutcome[],
): AiGradeItem[] {
  return items.map((item, index) => ({
    index,
    term: splitPronunciation(item.card.front).word,
    prompt: item.prompt,
    expected: item.answer,
    given: answerText(item, answers.get(index)),
    mechanicalCorrect: outcomes[index] !== 'wrong',
  }));
}

function answerText(item: TestItem, given: TestAnswer | undefined): string {
  if (given === undefined) return '';
  switch (item.kind) {
    case 'choice':
      return item.options[Number(given)];
    case 'tf':
      return given ? 'Stimmt' : 'Stimmt nicht';
    case 'write':
      return String(given);
  }
}
