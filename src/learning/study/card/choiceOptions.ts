import type { Flashcard } from '#/data/model/records.ts';
import { type Asking, resolveCardSides } from './cardSides.ts';
import { drawFrom, shuffleList } from './chance.ts';

export interface ChoiceOptions {
  options: string[];
  correctIndex: number;
}

/** The card's answer among those of other cards; fewer than `count` where the pool has no more. */
export function buildChoiceOptions(
  card: Flashcard,
  pool: Flashcard[],
  asking: Asking,
  count = 4,
): ChoiceOptions {
  const { answer } = resolveCardSides(card, asking);
  const answers = new Map([[optionKey(answer), answer]]);
  for (const other of drawFrom(pool)) {
    if (answers.size >= count) break;
    const distractor = resolveCardSides(other, asking).answer;
    const key = optionKey(distractor);
    if (key !== '' && !answers.has(key)) answers.set(key, distractor);
  }
  const options = shuffleList([...answers.values()]);
  return { options, correctIndex: options.indexOf(answer) };
}

/** "A" for the first option. */
export function optionLetter(index: number): string {
  return String.fromCharCode('A'.charCodeAt(0) + index);
}

function optionKey(text: string): string {
  return text.trim().toLowerCase();
}
