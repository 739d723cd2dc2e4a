import { dayStartPlus } from '#/data/base/dates.ts';
import { deckStyleColor, isVocabDeck } from '#/data/decks/decks.ts';
import { cardDueAt, dueCards, dueTimeText } from '#/data/decks/leitner.ts';
import type { CardTopic, Deck, DeckFolder, Flashcard } from '#/data/model/records.ts';
import type { StudyRequest } from '../study/session/useStudy.ts';

export const MAX_CARD_HITS = 50;

export interface FolderDecks {
  /** Absent for the decks without a folder. */
  folder?: DeckFolder;
  decks: Deck[];
}

export interface TopicCards {
  /** Absent for the cards without a topic. */
  topic?: CardTopic;
  cards: Flashcard[];
}

interface SearchHits {
  decks: Deck[];
  cards: Flashcard[];
  /** There are more cards than `MAX_CARD_HITS`. */
  hasMore: boolean;
}

/** The decks of each folder, then those without a folder or whose folder no longer exists. */
export function decksByFolder(folders: DeckFolder[], decks: Deck[]): FolderDecks[] {
  const groups = Map.groupBy(decks, (deck) => folders.find(({ id }) => id === deck.folderId));
  return [...folders, undefined].map((folder) => ({ folder, decks: groups.get(folder) ?? [] }));
}

/** Every topic in its order, then the cards without a known topic, if there are any. */
export function cardsByTopic(topics: CardTopic[], cards: Flashcard[]): TopicCards[] {
  const groups = Map.groupBy(cards, (card) => topics.find(({ id }) => id === card.topicId));
  const sections = topics
    .toSorted((a, b) => (a.position ?? 0) - (b.position ?? 0))
    .map((topic) => ({ topic, cards: groups.get(topic) ?? [] }));
  const rest = groups.get(undefined);
  return rest ? [...sections, { cards: rest }] : sections;
}

/** How many cards become due later today or else tomorrow, and when the first one does. */
export function cardsDueNext(cards: Flashcard[], time: number) {
  const dueTimes = cards.map(cardDueAt).filter((dueAt) => dueAt > time);
  const dueBefore = (day: number) => dueTimes.filter((dueAt) => dueAt < dayStartPlus(time, day));
  const today = dueBefore(1);
  const next = today.length > 0 ? today : dueBefore(2);
  return {
    count: next.length,
    isToday: today.length > 0,
    when: next.length > 0 ? dueTimeText(Math.min(...next), time) : 'morgen',
  };
}

/** The due cards, or all when none is due. */
export function cardsToStudy(cards: Flashcard[]): Flashcard[] {
  const due = dueCards(cards);
  return due.length > 0 ? due : cards;
}

/** `part` names the box or topic that is studied; absent for the whole deck. */
export function deckStudyRequest(deck: Deck, cards: Flashcard[], part?: string): StudyRequest {
  return {
    deckName: part ? `${deck.name} · ${part}` : deck.name,
    cards,
    frontLabel: deck.frontLabel,
    backLabel: deck.backLabel,
    vocab: isVocabDeck(deck),
    color: deckStyleColor(deck),
  };
}

/** `query` is trimmed and in lower case. */
export function searchDecks(query: string, decks: Deck[], cards: Flashcard[]): SearchHits {
  const found: Flashcard[] = [];
  for (const card of cards) {
    const { front, back, note = '' } = card;
    if (`${front}\n${back}\n${note}`.toLowerCase().includes(query)) found.push(card);
    if (found.length > MAX_CARD_HITS) break;
  }
  return {
    decks: decks.filter(({ name }) => name.toLowerCase().includes(query)),
    cards: found.slice(0, MAX_CARD_HITS),
    hasMore: found.length > MAX_CARD_HITS,
  };
}
