import { useMemo } from 'react';
import { dueCards } from '#/data/decks/leitner.ts';
import type { Flashcard } from '#/data/model/records.ts';
import { useNowWith } from '#/shell/hooks/useNowWith.ts';

/** The cards that are due by now, the lowest box first. Updates while the page stays open. */
export function useDueCards(cards: Flashcard[]): Flashcard[] {
  const time = useNowWith(cards).getTime();
  return useMemo(() => dueCards(cards, time), [cards, time]);
}
