import './decks.css';
import { type DragEvent, useEffect, useState } from 'react';
import { nextPaint } from '#/data/base/nextPaint.ts';
import { isCardDue } from '#/data/decks/leitner.ts';
import type { Deck, Flashcard } from '#/data/model/records.ts';
import { useNowWith } from '#/shell/hooks/useNowWith.ts';
import { DeckCard, type DeckCardActions } from './DeckCard.tsx';

const DELAY_SECONDS = 0.04;
/** Later tiles appear together: otherwise the hundredth would wait four seconds. */
const MAX_DELAY_STEPS = 12;
const TILES_PER_FRAME = 12;
const NO_CARDS: Flashcard[] = [];

export interface DeckGridProps {
  decks: Deck[];
  cardsByDeck: Map<string, Flashcard[]>;
  actions: DeckCardActions;
  /** How many tiles are above this grid; they are rendered first. */
  tilesBefore?: number;
  /** Makes the tiles draggable. */
  drag?: { deckId: string | null; setDeckId: (id: string | null) => void };
}

export function DeckGrid({ decks, cardsByDeck, actions, tilesBefore = 0, drag }: DeckGridProps) {
  const time = useNowWith(cardsByDeck).getTime();
  const renderedCount = useGrowingCount(tilesBefore + decks.length) - tilesBefore;

  const cardsOf = (deck: Deck) => cardsByDeck.get(deck.id) ?? NO_CARDS;

  function startDrag({ dataTransfer }: DragEvent, deck: Deck) {
    dataTransfer.effectAllowed = 'move';
    dataTransfer.setData('text/plain', deck.id);
    drag?.setDeckId(deck.id);
  }

  return (
    <ul className="deck-grid">
      {decks.map((deck, index) => (
        <li
          key={deck.id}
          className={drag?.deckId === deck.id ? 'opacity-40' : undefined}
          draggable={drag !== undefined}
          onDragStart={(event) => startDrag(event, deck)}
          onDragEnd={() => drag?.setDeckId(null)}
        >
          {index < renderedCount && (
            <DeckCard
              deck={deck}
              cards={cardsOf(deck)}
              dueCount={cardsOf(deck).filter((card) => isCardDue(card, time)).length}
              delay={Math.min(index, MAX_DELAY_STEPS) * DELAY_SECONDS}
              actions={actions}
            />
          )}
        </li>
      ))}
    </ul>
  );
}

/** Grows frame by frame until it covers the total: a hundred tiles at once would stall the page. */
function useGrowingCount(total: number): number {
  const [count, setCount] = useState(TILES_PER_FRAME);
  useEffect(() => {
    if (count < total) void nextPaint().then(() => setCount(count + TILES_PER_FRAME));
  }, [count, total]);
  return count;
}
