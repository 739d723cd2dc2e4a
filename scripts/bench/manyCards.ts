/*
 * Generates a pupil's records with one deck far larger than the rest, for benchmarks that need
 * many flashcards.
 */
import { sampleRecords } from '../../src/testing/sampleRecords.ts';

export const CARDS = 10_000;
export const DECKS = 120;
export const LARGE_DECK = 2000;

/** A pupil with very many cards; "deck-0" is the large deck. */
export function manyCards() {
  const decks = Array.from({ length: DECKS }, (_, index) => ({
    id: `deck-${index}`,
    name: `Unit ${index}`,
    color: '#06b6d4',
    createdAt: index,
  }));
  // Cards 0 to 1999 go to deck-0; the other 8000 rotate through deck-1 to deck-119, about 67 each.
  const flashcards = Array.from({ length: CARDS }, (_, index) => ({
    id: `card-${index}`,
    deckId: `deck-${index < LARGE_DECK ? 0 : 1 + (index % (DECKS - 1))}`,
    front: `word ${index}`,
    back: `Wort ${index}`,
    box: 1 + (index % 5),
    correctCount: 0,
    wrongCount: 0,
    createdAt: index,
  }));
  return { ...sampleRecords('empty', Date.now()), decks, flashcards };
}
