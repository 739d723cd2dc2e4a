import { now } from '#/data/base/clock.ts';
import type { DeckFile } from '#/data/decks/deckFile.ts';
import type { Flashcard } from '#/data/model/records.ts';

/** The file's cards for a session that stores nothing. */
export function studyCardsFromDeckFile(file: DeckFile): Flashcard[] {
  const createdAt = now();
  return file.cards.map(({ front, back }, index) => ({
    id: `shared-card-${index}`,
    deckId: 'shared-deck',
    front,
    back,
    box: 1,
    correctCount: 0,
    wrongCount: 0,
    createdAt,
  }));
}
