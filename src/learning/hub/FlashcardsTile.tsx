import { Layers, Play } from 'lucide-react';
import { useMemo, useState } from 'react';
import { Link, useNavigate } from 'react-router';
import { countOf } from '#/data/base/german.ts';
import { dueCards } from '#/data/decks/leitner.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useNowWith } from '#/shell/hooks/useNowWith.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { cardsDueNext } from '../decks/deckLists.ts';
import { DeckEditorDialog } from '../flashcards/DeckEditorDialog.tsx';
import { LeitnerPiles } from '../stats/LeitnerPiles.tsx';
import { startStudy, useFlashcards } from '../study/session/useStudy.ts';
import { HeadLink, HubFigure, HubTile } from './HubTile.tsx';

export function FlashcardsTile() {
  const cards = useFlashcards();
  const decks = useAppStore((state) => state.decks);
  const time = useNowWith(cards).getTime();
  const dueCount = useMemo(() => dueCards(cards, time).length, [cards, time]);
  const next = useMemo(() => cardsDueNext(cards, time), [cards, time]);
  const navigate = useNavigate();
  const [isCreating, setIsCreating] = useState(false);
  const deckNames = decks.slice(0, 2).map(({ name }) => name);

  return (
    <HubTile name="cards">
      <HeadLink to="/karteikarten" icon={<Layers />} title="Karteikarten" />
      <div className="mb-3 flex items-start justify-between gap-3">
        <HubFigure
          caption={<span className="caps">Jetzt fällig</span>}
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
      {next.count > 0 && (
        <p className="small mb-3">
          {next.count} {next.count === 1 ? 'kommt' : 'kommen'} {next.when} dazu
        </p>
      )}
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
        {decks.length > 0 ? (
          <Link className="hub-link" to="/karteikarten">
            {countOf(decks.length, 'Kasten', 'Kästen')}
          </Link>
        ) : (
          <button type="button" className="hub-link" onClick={() => setIsCreating(true)}>
            Kasten anlegen
          </button>
        )}
      </p>
      <DeckEditorDialog
        open={isCreating}
        onClose={() => setIsCreating(false)}
        onCreated={({ id }) => navigate(`/karteikarten/${id}`)}
      />
    </HubTile>
  );
}
