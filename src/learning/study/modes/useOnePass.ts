import { useState } from 'react';
import type { ReviewOutcome } from '#/data/decks/leitner.ts';
import { shuffleList } from '../card/chance.ts';
import type { ModeProps } from './modeProps.ts';
import { countOutcomes } from './outcomes.ts';

/** Goes once through the cards in random order and counts the answers. */
export function useOnePass({ cards, onDone }: ModeProps) {
  const [order] = useState(() => shuffleList(cards));
  const [index, setIndex] = useState(0);
  const [outcomes, setOutcomes] = useState<ReviewOutcome[]>([]);
  const counts = countOutcomes(outcomes);

  return {
    index,
    card: order[index],
    counts,
    /** Replaces an earlier outcome of the current card. */
    count: (outcome: ReviewOutcome) => setOutcomes([...outcomes.slice(0, index), outcome]),
    next: () =>
      index + 1 < order.length ? setIndex(index + 1) : onDone(1 - counts.wrong / order.length),
  };
}
