import { useMemo } from 'react';
import { Link } from 'react-router';
import { deckStyleColor } from '#/data/decks/decks.ts';
import type { Deck, Flashcard } from '#/data/model/records.ts';
import { Card } from '#/shell/kit/Card.tsx';
import { sideLanguage } from '../study/speech/sideLanguage.ts';
import { DeckGrid, type DeckGridProps } from './DeckGrid.tsx';
import { MAX_CARD_HITS, searchDecks } from './deckLists.ts';
import { NEUTRAL_TONE } from './FolderIcon.tsx';

interface DeckSearchResultsProps extends DeckGridProps {
  query: string;
  cards: Flashcard[];
}

export function DeckSearchResults({ query, cards, decks, ...grid }: DeckSearchResultsProps) {
  const hits = useMemo(() => searchDecks(query, decks, cards), [query, decks, cards]);
  const count = hits.cards.length;
  if (hits.decks.length === 0 && count === 0) {
    return <Card className="text-center text-muted">Nichts gefunden.</Card>;
  }

  return (
    <>
      {hits.decks.length > 0 && <DeckGrid {...grid} decks={hits.decks} />}
      {count > 0 && (
        <Card className="pb-2">
          <h3 className="caps">
            {count}
            {hits.hasMore && '+'} {count === 1 ? 'Karte' : 'Karten'}
          </h3>
          <div className="rows mt-1">
            {hits.cards.map((card) => (
              <CardHit
                key={card.id}
                card={card}
                deck={decks.find(({ id }) => id === card.deckId)}
              />
            ))}
            {hits.hasMore && (
              <p className="small py-3">Nur die ersten {MAX_CARD_HITS} Treffer – such genauer.</p>
            )}
          </div>
        </Card>
      )}
    </>
  );
}

function CardHit({ card, deck }: { card: Flashcard; deck?: Deck }) {
  return (
    <Link className="row" to={`/karteikarten/${card.deckId}`}>
      <i className="dot tone" style={{ '--tone': deck ? deckStyleColor(deck) : NEUTRAL_TONE }} />
      <span className="grow">
        <b className="cut" lang={sideLanguage(deck?.frontLabel)}>
          {card.front}
        </b>
        <small className="cut" lang={sideLanguage(deck?.backLabel)}>
          {card.back}
        </small>
      </span>
      <span className="small cut max-w-1/3">{deck?.name ?? 'Unbekannt'}</span>
    </Link>
  );
}
