import * as v from 'valibot';
import { type DeckFile, type DeckFileCard, DeckFileError } from './deckFile.ts';

const FilledText = v.pipe(
  v.string(),
  v.check((text) => text.trim() !== ''),
);
const OptionalText = v.fallback(v.optional(v.string()), undefined);
const List = v.fallback(v.array(v.unknown()), []);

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
  vocab: v.fallback(v.optional(v.boolean()), undefined),
  topics: List,
  cards: List,
});

/** The entries with text on both sides, their texts unchanged. */
export function usableCards(entries: unknown[]): DeckFileCard[] {
  return entries.flatMap((entry) => {
    const card = v.safeParse(CardSchema, entry);
    return card.success ? card.output : [];
  });
}

/** The deck that a friend sent, without anything that the screens could not show. */
export function checkSharedDeck(payload: unknown): DeckFile {
  const { success, output } = v.safeParse(PayloadSchema, payload);
  const cards = success ? usableCards(output.cards) : [];
  if (!success || cards.length === 0) {
    throw new DeckFileError('In diesem Kasten ist keine lesbare Karte. Lass ihn dir neu schicken.');
  }
  const topics = output.topics.filter((topic) => typeof topic === 'string');
  return { ...output, version: 1, kind: 'merkheft-deck', topics, cards };
}
