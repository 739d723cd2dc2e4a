import * as v from 'valibot';
import { FilledText, OptionalText, orAbsent, validItems } from '../base/valueSchemas.ts';
import { type DeckFile, type DeckFileCard, DeckFileError } from './deckFile.ts';

const CardSchema = v.object({
  front: FilledText,
  back: FilledText,
  note: OptionalText,
  topic: OptionalText,
});

const PayloadSchema = v.object({
  name: v.fallback(FilledText, 'Kasten'),
  description: OptionalText,
  color: OptionalText,
  icon: OptionalText,
  frontLabel: OptionalText,
  backLabel: OptionalText,
  vocab: orAbsent(v.boolean()),
  topics: v.fallback(validItems(v.string()), []),
  cards: v.fallback(validItems(CardSchema), []),
});

/** The entries with text on both sides, their texts unchanged. */
export function usableCards(entries: unknown[]): DeckFileCard[] {
  return v.parse(validItems(CardSchema), entries);
}

/** The deck that a friend sent, without invalid fields and incomplete cards. */
export function checkSharedDeck(payload: unknown): DeckFile {
  const { success, output } = v.safeParse(PayloadSchema, payload);
  if (!success || output.cards.length === 0) {
    throw new DeckFileError('In diesem Kasten ist keine lesbare Karte. Lass ihn dir neu schicken.');
  }
  return { ...output, version: 1, kind: 'merkheft-deck' };
}
