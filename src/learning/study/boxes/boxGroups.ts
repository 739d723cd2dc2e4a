import type { Deck, Flashcard, Subject } from '#/data/model/records.ts';

export interface DeckGroup {
  /** Absent for cards whose deck is gone. */
  deck?: Deck;
  cards: Flashcard[];
}

export interface SubjectGroup {
  /** Absent for decks without a subject of this school year. */
  subject?: Subject;
  decks: DeckGroup[];
  cardCount: number;
}

/** By subject, then by deck, each in the order of its first card. */
export function groupBoxCards(
  cards: Flashcard[],
  decks: Deck[],
  subjects: Subject[],
): SubjectGroup[] {
  const deckGroups = [...Map.groupBy(cards, (card) => card.deckId)].map(([deckId, cards]) => ({
    deck: decks.find(({ id }) => id === deckId),
    cards,
  }));
  const bySubject = Map.groupBy(deckGroups, ({ deck }) =>
    subjects.find(({ id }) => id === deck?.subjectId),
  );
  return [...bySubject].map(([subject, groups]) => ({
    subject,
    decks: groups,
    cardCount: groups.reduce((sum, group) => sum + group.cards.length, 0),
  }));
}
