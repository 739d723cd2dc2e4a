import { useState } from 'react';
import type { ReviewOutcome } from '#/data/decks/leitner.ts';
import type { Flashcard } from '#/data/model/records.ts';
import { shuffleList } from '../card/chance.ts';
import type { ModeProps } from './modeProps.ts';
import { countOutcomes, playOutcomeHaptic } from './outcomes.ts';

interface Rating {
  card: Flashcard;
  outcome: ReviewOutcome;
  /** False for a card that was rated before in this run. */
  isFirst: boolean;
}

interface ShownCard {
  key: number;
  card: Flashcard;
  /** Set on a card that was rated and now flies off the pile. */
  leavesAs?: ReviewOutcome;
}

/** The cards in random order; each card rated "wrong" is asked again at the end. */
export function useFlipQueue({ cards, reviews, onDone }: ModeProps) {
  const [order] = useState(() => shuffleList(cards));
  const [ratings, setRatings] = useState<Rating[]>([]);
  const [isRevealed, setIsRevealed] = useState(false);
  const [key, setKey] = useState(0);
  const [leaving, setLeaving] = useState<ShownCard[]>([]);

  const repeats = ratings.filter(({ outcome }) => outcome === 'wrong').map(({ card }) => card);
  const queue = [...order, ...repeats];
  const position = ratings.length;
  const current: ShownCard = { key, card: queue[position] };

  function showNext(nextRatings: Rating[], leavesAs?: ReviewOutcome) {
    setRatings(nextRatings);
    setLeaving(leavesAs ? [{ ...current, leavesAs }] : []);
    setIsRevealed(false);
    setKey(key + 1);
  }

  function rate(outcome: ReviewOutcome) {
    if (!isRevealed) return;
    const isFirst = reviews.record(current.card, outcome);
    playOutcomeHaptic(outcome);
    if (outcome !== 'wrong' && position + 1 === queue.length) onDone();
    else showNext([...ratings, { card: current.card, outcome, isFirst }], outcome);
  }

  function goBack() {
    const last = ratings.at(-1);
    if (!last) return;
    if (last.isFirst) reviews.undo(last.card);
    showNext(ratings.slice(0, -1));
  }

  return {
    shown: [...leaving, current],
    position,
    total: queue.length,
    counts: countOutcomes(ratings.map(({ outcome }) => outcome)),
    isRevealed,
    turn: () => setIsRevealed(!isRevealed),
    rate,
    goBack,
  };
}
