import { Layers, Play } from 'lucide-react';
import { Link } from 'react-router';
import { countOf } from '#/data/base/german.ts';
import { dueCards } from '#/data/decks/leitner.ts';
import { useAppStore } from '#/data/store/store.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { useDueCards } from '../decks/useDueCards.ts';
import { LeitnerPiles } from '../stats/LeitnerPiles.tsx';
import { startStudy, useFlashcards } from '../study/session/useStudy.ts';
import { HeadLink, HubFigure, HubTile } from './HubTile.tsx';

export function FlashcardsTile() {
  const cards = useFlashcards();
  const decks = useAppStore((state) => state.decks);
  const dueCount = useDueCards(cards).length;
  const deckNames = decks.slice(0, 2).map(({ name }) => name);

  return (
    <HubTile name="cards">
      <HeadLink to="/karteikarten" icon={<Layers />} title="Karteikarten" />
      <div className="mb-3 flex items-start justify-between gap-3">
        <HubFigure
          caption={<span className="caps">Heute fällig</span>}
          value={dueCount}
          unit={dueCount === 1 ? 'Karte' : 'Karten'}
        />
        {dueCount > 0 && (
          <Button
            variant="soft"
            icon={<Play />}
            onClick={() => startStudy({ deckName: 'Sofort-Sprint', cards: dueCards(cards) })}
          >
            Lernen
          </Button>
        )}
      </div>
      {cards.length > 0 ? (
        <LeitnerPiles cards={cards} onStartStudy={startStudy} />
      ) : (
        <p className="small">Noch keine Karten – leg in Karteikarten deinen ersten Kasten an.</p>
      )}
      <p className="hub-foot">
        {decks.length > 0 && (
          <span className="cut grow">
            {deckNames.join(', ')}
            {decks.length > 2 && ' …'}
          </span>
        )}
        <Link className="hub-link" to="/karteikarten">
          {decks.length > 0 ? countOf(decks.length, 'Kasten', 'Kästen') : 'Kasten anlegen'}
        </Link>
      </p>
    </HubTile>
  );
}
