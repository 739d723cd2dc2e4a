import type { ReviewOutcome, ReviewPatch } from '#/data/decks/leitner.ts';
import type { Flashcard } from '#/data/model/records.ts';
import { createReviewTracker } from './reviewTracker.ts';

export interface ReviewStorage {
  /** Stores the first answer of a card. */
  onReview: (cardId: string, outcome: ReviewOutcome) => void;
  /** Overwrites what a review has stored. */
  restoreCard: (cardId: string, patch: ReviewPatch) => void;
}

/** How the answers of a study mode reach the Leitner boxes. */
export interface SessionReviews {
  /** Stores the answer if it is the card's first in the session, and returns whether it is. */
  record: (card: Flashcard, outcome: ReviewOutcome) => boolean;
  /** Replaces the stored answer with a right one. */
  overrule: (card: Flashcard) => void;
  /** Takes the stored answer back. */
  undo: (card: Flashcard) => void;
}

export function createSessionReviews({ onReview, restoreCard }: ReviewStorage): SessionReviews {
  const tracker = createReviewTracker();

  function restore(card: Flashcard, patch: ReviewPatch | null) {
    if (patch) restoreCard(card.id, patch);
  }

  return {
    record(card, outcome) {
      const isFirst = tracker.first(card);
      if (isFirst) onReview(card.id, outcome);
      return isFirst;
    },
    overrule: (card) => restore(card, tracker.overrule(card.id)),
    undo: (card) => restore(card, tracker.undo(card.id)),
  };
}
