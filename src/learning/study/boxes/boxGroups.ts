import { deckSubject } from '#/data/decks/deckSubject.ts';
import type { Deck, Flashcard, Subject } from '#/data/model/records.ts';

export interface BoxDeck {
  /** Absent for cards whose deck is gone. */
  deck?: Deck;
  cards: Flashcard[];
}

export interface BoxSubject {
  /** Absent for decks without a subject of this school year. */
  subject?: Subject;
  decks: BoxDeck[];
  cardCount: number;
}

/** By subject, then by deck, each in the order of its first card. */
export function groupBoxCards(
  cards: Flashcard[],
  decks: Deck[],
  subjects: Subject[],
): BoxSubject[] {
  const deckGroups = [...Map.groupBy(cards, (card) => card.deckId)].map(([deckId, cards]) => ({
    deck: decks.find(({ id }) => id === deckId),
    cards,
  }));
  const bySubject = Map.groupBy(
    deckGroups,
    ({ deck }) => (deck && deckSubject(deck, subjects)) ?? undefined,
  );
  return [...bySubject].map(([subject, groups]) => ({
    subject,
    decks: groups,
    cardCount: groups.reduce((sum, group) => sum + group.cards.length, 0),
  }));
}
