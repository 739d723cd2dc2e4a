import type { Flashcard } from '#/data/model/records.ts';
import { type Asking, resolveCardSides } from './cardSides.ts';
import { drawFrom, shuffleList } from './chance.ts';

export interface ChoiceOptions {
  options: string[];
  correctIndex: number;
}

/** The answers of all cards in `pool` with the same question, the card's own answer first. */
export function rightAnswers(card: Flashcard, pool: Flashcard[], asking: Asking): string[] {
  const { prompt, answer } = resolveCardSides(card, asking);
  const question = optionKey(prompt);
  const sameQuestion = pool
    .map((other) => resolveCardSides(other, asking))
    .filter((sides) => optionKey(sides.prompt) === question);
  return [...new Set([answer, ...sameQuestion.map((sides) => sides.answer)])];
}

/** The card's answer among wrong answers of other cards; fewer than `count` if too few differ. */
export function buildChoiceOptions(
  card: Flashcard,
  pool: Flashcard[],
  asking: Asking,
  count = 4,
): ChoiceOptions {
  const right = rightAnswers(card, pool, asking);
  const answer = right[0];
  const seen = new Set(['', ...right.map(optionKey)]);
  const options = [answer];
  for (const other of drawFrom(pool)) {
    if (options.length >= count) break;
    const distractor = resolveCardSides(other, asking).answer;
    const key = optionKey(distractor);
    if (!seen.has(key)) options.push(distractor);
    seen.add(key);
  }
  const shuffled = shuffleList(options);
  return { options: shuffled, correctIndex: shuffled.indexOf(answer) };
}

/** "A" for the first option. */
export function optionLetter(index: number): string {
  return String.fromCharCode('A'.charCodeAt(0) + index);
}

function optionKey(text: string): string {
  return text.trim().toLowerCase();
}
