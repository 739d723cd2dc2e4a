import { useMemo } from 'react';
import type { Deck, Flashcard } from '#/data/model/records.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useFlashcards } from '../study/session/useStudy.ts';
import { cardsByTopic, type TopicCards } from './deckLists.ts';
import { useDueCards } from './useDueCards.ts';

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

  const content = useMemo(() => {
    const cards = allCards.filter((card) => card.deckId === deckId);
    const topics = allTopics.filter((topic) => topic.deckId === deckId);
    return { cards, topicCount: topics.length, sections: cardsByTopic(topics, cards) };
  }, [deckId, allTopics, allCards]);
  const due = useDueCards(content.cards);

  return deck ? { deck, due, ...content } : null;
}
