import { isVocabDeck, randomDeckColor } from '#/data/decks/decks.ts';
import type { Deck } from '#/data/model/records.ts';

export interface DeckForm {
  name: string;
  description: string;
  color: string;
  icon?: string;
  /** Empty for a deck without a subject. */
  subjectId: string;
  frontLabel: string;
  backLabel: string;
  vocab: boolean;
}

export function deckFormOf(deck: Deck | undefined): DeckForm {
  return {
    name: deck?.name ?? '',
    description: deck?.description ?? '',
    color: deck?.color ?? randomDeckColor(),
    icon: deck?.icon,
    subjectId: deck?.subjectId ?? '',
    frontLabel: deck?.frontLabel ?? '',
    backLabel: deck?.backLabel ?? '',
    vocab: deck !== undefined && isVocabDeck(deck),
  };
}

/** Converts the form to the fields that are stored with the deck. */
export function deckFieldsOf(form: DeckForm) {
  return {
    ...form,
    name: form.name.trim(),
    description: form.description.trim() || undefined,
    subjectId: form.subjectId || undefined,
    frontLabel: form.frontLabel.trim() || undefined,
    backLabel: form.backLabel.trim() || undefined,
  };
}
