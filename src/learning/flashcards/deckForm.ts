import { isVocabIn } from '#/data/decks/deckSubject.ts';
import { randomDeckColor } from '#/data/decks/decks.ts';
import type { Deck, Subject } from '#/data/model/records.ts';

export interface DeckForm {
  name: string;
  description: string;
  color: string;
  icon?: string;
  /** Empty if the deck's name decides. */
  subjectId: string;
  frontLabel: string;
  backLabel: string;
  /** Absent until the pupil chooses: `isVocabIn` decides. */
  vocab?: boolean;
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
    vocab: deck?.vocab,
  };
}

/** Converts the form to the fields that are stored with the deck. */
export function deckFieldsOf(form: DeckForm, subjects: Subject[]) {
  return {
    ...form,
    name: form.name.trim(),
    description: form.description.trim() || undefined,
    subjectId: form.subjectId || undefined,
    frontLabel: form.frontLabel.trim() || undefined,
    backLabel: form.backLabel.trim() || undefined,
    vocab: form.vocab ?? (isVocabIn(form, subjects) || undefined),
  };
}
