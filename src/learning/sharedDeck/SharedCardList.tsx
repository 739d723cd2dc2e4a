import { useState } from 'react';
import type { DeckFile, DeckFileCard } from '#/data/decks/deckFile.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { Card } from '#/shell/kit/Card.tsx';
import { WindowedList } from '#/shell/kit/WindowedList.tsx';
import { sideLanguage } from '../study/speech/sideLanguage.ts';

const FOLDED_ROWS = 8;

export function SharedCardList({ deck }: { deck: DeckFile }) {
  const [search, setSearch] = useState('');
  const [isExpanded, setIsExpanded] = useState(false);
  const count = deck.cards.length;
  const isLong = count > FOLDED_ROWS;
  const needle = search.trim().toLowerCase();
  const matches = deck.cards.filter(({ front, back, topic = '' }) =>
    [front, back, topic].some((text) => text.toLowerCase().includes(needle)),
  );

  return (
    <Card className="grid grid-cols-1 gap-3">
      <div>
        <h2>Karten in diesem Kasten ({count})</h2>
        <p className="small mt-1">Übersicht aller Fragen und Antworten zum schnellen Nachlesen.</p>
      </div>
      {isLong && (
        <input
          type="search"
          className="input"
          placeholder="Karten durchsuchen …"
          aria-label="Karten durchsuchen"
          value={search}
          onChange={(event) => setSearch(event.target.value)}
        />
      )}
      <WindowedList
        items={isExpanded ? matches : matches.slice(0, FOLDED_ROWS)}
        keyOf={(_, index) => index}
        rowHeight={68}
        gap={8}
      >
        {(card) => <CardRow card={card} deck={deck} />}
      </WindowedList>
      {matches.length === 0 && <p className="small text-center">Keine Karte gefunden.</p>}
      {isLong && needle === '' && (
        <Button variant="soft" onClick={() => setIsExpanded(!isExpanded)}>
          {isExpanded ? 'Weniger anzeigen' : `Alle ${count} Karten anzeigen`}
        </Button>
      )}
    </Card>
  );
}

function CardRow({ card, deck }: { card: DeckFileCard; deck: DeckFile }) {
  return (
    <div className="well hyphens-auto wrap-anywhere grid grid-cols-2 items-start gap-x-3 whitespace-pre-line px-3.5 py-2.5">
      <span className="caps cut self-center">{deck.frontLabel || 'Vorderseite'}</span>
      <p className="row-start-2 font-semibold text-strong" lang={sideLanguage(deck.frontLabel)}>
        {card.front}
      </p>
      <span className="flex items-center justify-between gap-2">
        <span className="caps cut max-w-full flex-none">{deck.backLabel || 'Rückseite'}</span>
        {card.topic && (
          <span className="badge min-w-0">
            <span className="cut leading-normal">{card.topic}</span>
          </span>
        )}
      </span>
      <p lang={sideLanguage(deck.backLabel)}>{card.back}</p>
    </div>
  );
}
