import { Search } from 'lucide-react';
import { memo, useDeferredValue, useMemo, useState } from 'react';
import type { Deck, Flashcard } from '#/data/model/records.ts';
import { useAppStore } from '#/data/store/store.ts';
import { DeckFolders } from './DeckFolders.tsx';
import { DeckGrid } from './DeckGrid.tsx';
import { DeckSearchResults } from './DeckSearchResults.tsx';
import type { DecksCommands } from './useDecksCommands.ts';

interface DeckShelfProps {
  decks: Deck[];
  cards: Flashcard[];
  commands: DecksCommands;
}

/** "Deine Kästen": the search field, and under it the decks or the search results. */
export function DeckShelf(props: DeckShelfProps) {
  const [text, setText] = useState('');
  // Deferred, so that the field shows each letter at once and the tiles follow.
  const query = useDeferredValue(text.trim().toLowerCase());

  return (
    <>
      <div className="mt-4 flex flex-wrap items-center justify-between gap-3">
        <h2 className="on-page font-bold text-xl">Deine Kästen</h2>
        <div className="relative w-full sm:w-90">
          <Search
            className="pointer-events-none absolute top-3.5 left-3.5 text-muted"
            aria-hidden="true"
          />
          <input
            className="input pl-11"
            type="search"
            placeholder="Karten suchen …"
            aria-label="Karten und Kästen durchsuchen"
            value={text}
            onChange={(event) => setText(event.target.value)}
          />
        </div>
      </div>
      <DeckArea {...props} query={query} />
    </>
  );
}

const DeckArea = memo(function DeckArea(props: DeckShelfProps & { query: string }) {
  const { decks, cards, commands, query } = props;
  const folders = useAppStore((state) => state.deckFolders);
  const cardsByDeck = useMemo(() => Map.groupBy(cards, (card) => card.deckId), [cards]);
  const tiles = { decks, cardsByDeck };

  if (query) {
    return (
      // At least as high as the screen, so that the search field does not jump when hits disappear.
      <div className="stack min-h-dvh">
        <DeckSearchResults {...tiles} query={query} cards={cards} actions={commands} />
      </div>
    );
  }
  if (folders.length === 0) return <DeckGrid {...tiles} actions={commands} />;
  return <DeckFolders {...tiles} folders={folders} commands={commands} />;
});
