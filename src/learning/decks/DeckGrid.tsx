import './decks.css';
import type { DragEvent } from 'react';
import type { Deck, Flashcard } from '#/data/model/records.ts';
import { DeckCard, type DeckCardActions } from './DeckCard.tsx';

const DELAY_SECONDS = 0.04;
/** The hundredth tile must not wait four seconds. */
const MAX_DELAY_STEPS = 12;
const NO_CARDS: Flashcard[] = [];

export interface DeckGridProps {
  decks: Deck[];
  cardsByDeck: Map<string, Flashcard[]>;
  actions: DeckCardActions;
  /** Makes the tiles draggable. */
  drag?: { deckId: string | null; setDeckId: (id: string | null) => void };
}

export function DeckGrid({ decks, cardsByDeck, actions, drag }: DeckGridProps) {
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
          <DeckCard
            deck={deck}
            cards={cardsByDeck.get(deck.id) ?? NO_CARDS}
            delay={Math.min(index, MAX_DELAY_STEPS) * DELAY_SECONDS}
            actions={actions}
          />
        </li>
      ))}
    </ul>
  );
}
