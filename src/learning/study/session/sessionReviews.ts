import { now } from '#/data/base/clock.ts';
import { dayStartMs } from '#/data/base/dates.ts';
import {
  cardDueAt,
  leitnerReview,
  type ReviewOutcome,
  type ReviewPatch,
} from '#/data/decks/leitner.ts';
import type { Flashcard } from '#/data/model/records.ts';
import { createReviewTracker } from './reviewTracker.ts';

export interface ReviewStorage {
  /** Stores the first answer of a card. */
  onReview: (cardId: string, outcome: ReviewOutcome) => void;
  /** Overwrites what a review has stored. */
  restoreCard: (cardId: string, patch: ReviewPatch) => void;
}

/** What the end screen says about a run through the cards. */
export interface RunResult {
  /** The number of cards by their first answer in the run. */
  counts: Record<ReviewOutcome, number>;
  /** When the cards of each day are all due again, the soonest first; absent for those due now. */
  returns: { dueAt?: number; cardCount: number }[];
}

/** How the answers of a study mode reach the Leitner boxes. */
export interface SessionReviews {
  /**
   * Stores the answer if it is the card's first in the session; returns whether it is the first in
   * the run.
   */
  record: (card: Flashcard, outcome: ReviewOutcome) => boolean;
  /** Replaces the outcome of the card's first answer in the run: the pupil or the AI accepts it. */
  overrule: (card: Flashcard, outcome: ReviewOutcome) => void;
  /** Takes the card's first answer in the run back. */
  undo: (card: Flashcard) => void;
}

interface CountedReviews extends SessionReviews {
  /** To be called at the end of a run; the next answer begins another one. */
  endRun: () => RunResult;
}

export function createSessionReviews({ onReview, restoreCard }: ReviewStorage): CountedReviews {
  const tracker = createReviewTracker();
  /** The first answers in the run, by card. */
  const answers = new Map<string, ReviewOutcome>();
  /** The cards whose answer in the run was stored. */
  const storedCards = new Set<string>();
  /** What the session has stored about the cards. */
  const reviewed = new Map<string, ReviewPatch>();

  function restore(card: Flashcard, patch: ReviewPatch | null) {
    if (patch) restoreCard(card.id, patch);
  }

  return {
    record(card, outcome) {
      const isFirst = !answers.has(card.id);
      if (isFirst) answers.set(card.id, outcome);
      if (tracker.first(card)) {
        storedCards.add(card.id);
        reviewed.set(card.id, leitnerReview(card, outcome));
        onReview(card.id, outcome);
      }
      return isFirst;
    },
    overrule(card, outcome) {
      answers.set(card.id, outcome);
      if (!storedCards.has(card.id)) return;
      const patch = tracker.overrule(card.id, outcome);
      if (patch) reviewed.set(card.id, patch);
      restore(card, patch);
    },
    undo(card) {
      answers.delete(card.id);
      if (storedCards.delete(card.id)) restore(card, tracker.undo(card.id));
    },
    endRun() {
      const reviews = [...answers.keys()].flatMap((id) => reviewed.get(id) ?? []);
      const result = { counts: countsOf(answers), returns: returnsOf(reviews) };
      answers.clear();
      storedCards.clear();
      return result;
    },
  };
}

function countsOf(answers: Map<string, ReviewOutcome>): RunResult['counts'] {
  const counts = { correct: 0, partial: 0, wrong: 0 };
  for (const outcome of answers.values()) counts[outcome] += 1;
  return counts;
}

function returnsOf(reviews: ReviewPatch[]): RunResult['returns'] {
  const time = now();
  const dueTimes = reviews.map(cardDueAt).sort((a, b) => a - b);
  const days = Map.groupBy(dueTimes, (dueAt) => dueAt > time && dayStartMs(dueAt));
  return [...days].map(([day, times]) => ({
    cardCount: times.length,
    dueAt: day === false ? undefined : times.at(-1),
  }));
}
