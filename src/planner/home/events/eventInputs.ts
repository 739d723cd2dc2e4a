import { deckSubject } from '#/data/decks/deckSubject.ts';
import { isCardDue } from '#/data/decks/leitner.ts';
import { absenceName } from '#/data/model/absenceName.ts';
import type { Absence, Deck, Flashcard, Subject } from '#/data/model/records.ts';
import { absenceDateRange } from '../../absences/absences.ts';
import type { HomeEventInput, OpenExcuse } from './homeEventTypes.ts';

export function dueCardCounts(
  flashcards: Flashcard[],
  decks: Deck[],
  subjects: Subject[],
  time: number,
): Pick<HomeEventInput, 'dueFlashcards' | 'dueBySubjectId'> {
  const subjectIdByDeck = new Map(decks.map((deck) => [deck.id, deckSubject(deck, subjects)?.id]));
  const dueBySubjectId = new Map<string, number>();
  let dueFlashcards = 0;
  for (const card of flashcards) {
    if (!isCardDue(card, time)) continue;
    dueFlashcards += 1;
    const subjectId = subjectIdByDeck.get(card.deckId);
    if (subjectId) dueBySubjectId.set(subjectId, (dueBySubjectId.get(subjectId) ?? 0) + 1);
  }
  return { dueFlashcards, dueBySubjectId };
}

/** Absences without a deadline are left out. */
export function openExcusesOf(absences: Absence[]): OpenExcuse[] {
  return absences.flatMap((absence) => {
    const { id, status, excuseDueDate: dueDate } = absence;
    if (status !== 'offen' || dueDate === undefined) return [];
    return {
      id,
      kindLabel: absenceName(absence),
      rangeLabel: absenceDateRange(absence),
      dueDate,
    };
  });
}
