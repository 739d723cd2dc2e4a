import { parseHexColor } from '../base/colors.ts';
import type { Deck } from '../model/records.ts';

/** For new decks, and for imported ones without a colour. */
const DECK_COLORS = [
  '#6366f1',
  '#3b82f6',
  '#06b6d4',
  '#10b981',
  '#16a34a',
  '#f59e0b',
  '#f97316',
  '#ef4444',
  '#ec4899',
  '#a855f7',
];

const GERMAN_WORDS = ['deutsch', 'german'];

const FOREIGN_LANGUAGE_WORDS = [
  'englisch',
  'französisch',
  'franzoesisch',
  'spanisch',
  'italienisch',
  'latein',
  'griechisch',
  'altgriechisch',
  'russisch',
  'portugiesisch',
  'niederländisch',
  'polnisch',
  'türkisch',
  'chinesisch',
  'japanisch',
  'arabisch',
  'english',
  'french',
  'spanish',
  'latin',
];

export function randomDeckColor(): string {
  return DECK_COLORS[Math.floor(Math.random() * DECK_COLORS.length)];
}

/** A deck's colour for use in styles: in a shared deck it can be any text. */
export function deckStyleColor({ color = '' }: { color?: string }): string {
  return parseHexColor(color) ?? 'var(--theme-primary)';
}

export function isVocabDeck(
  deck: Pick<Deck, 'vocab' | 'name' | 'frontLabel' | 'backLabel'>,
): boolean {
  if (typeof deck.vocab === 'boolean') return deck.vocab;
  if (isLanguageLabel(deck.frontLabel) && isLanguageLabel(deck.backLabel)) return true;
  return /vokabel|vocab|wortschatz/i.test(deck.name) || namesForeignLanguage(deck.name);
}

/** Whether a deck or subject of this name is about a foreign language, as "Englisch Unit 3" is. */
export function namesForeignLanguage(name: string): boolean {
  const words = name.toLowerCase().split(/[^\p{L}]+/u);
  return words.some((word) => FOREIGN_LANGUAGE_WORDS.includes(word));
}

function isLanguageLabel(label = ''): boolean {
  return [...GERMAN_WORDS, ...FOREIGN_LANGUAGE_WORDS].includes(label.trim().toLowerCase());
}
