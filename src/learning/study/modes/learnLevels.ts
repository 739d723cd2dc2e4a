import type { ReviewOutcome } from '#/data/decks/leitner.ts';

const LEARN_GROUP_SIZE = 5;

export const NEW = 0;
export const RECOGNISED = 1;
export const MASTERED = 2;

export interface LearnProgress {
  /** The level of each card: `NEW`, `RECOGNISED` or `MASTERED`. */
  levels: number[];
  /** The position of the card that is asked now. */
  index: number;
}

/** The progress after an answer, with the next card; null when every card is learned. */
export function advanceLearning(
  { levels: before, index }: LearnProgress,
  outcome: ReviewOutcome,
): LearnProgress | null {
  const levels = before.with(index, outcome === 'wrong' ? NEW : before[index] + 1);
  const firstOpen = levels.findIndex((level) => level < MASTERED);
  if (firstOpen < 0) return null;

  // The cards of a group take turns until all of them are learned.
  const start = firstOpen - (firstOpen % LEARN_GROUP_SIZE);
  const group = levels.slice(start, start + LEARN_GROUP_SIZE);
  const following = group.findIndex((level, place) => start + place > index && level < MASTERED);
  return { levels, index: following < 0 ? firstOpen : start + following };
}
