import { useMemo } from 'react';
import { dueCards } from '#/data/decks/leitner.ts';
import type { Deck, Flashcard } from '#/data/model/records.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useFlashcards } from '../study/session/useStudy.ts';
import { cardsByTopic, type TopicCards } from './deckLists.ts';

export interface DeckView {
  deck: Deck;
  cards: Flashcard[];
  due: Flashcard[];
  topicCount: number;
  sections: TopicCards[];
}

/** Null when there is no such deck. */
export function useDeckView(deckId: string | undefined): DeckView | null {
  const deck = useAppStore((state) => state.decks.find(({ id }) => id === deckId));
  const allTopics = useAppStore((state) => state.cardTopics);
  const allCards = useFlashcards();

  return useMemo(() => {
    if (!deck) return null;
    const cards = allCards.filter((card) => card.deckId === deck.id);
    const topics = allTopics.filter((topic) => topic.deckId === deck.id);
    const sections = cardsByTopic(topics, cards);
    return { deck, cards, due: dueCards(cards), topicCount: topics.length, sections };
  }, [deck, allTopics, allCards]);
}
