import { Layers } from 'lucide-react';
import { useMemo } from 'react';
import { countOf } from '#/data/base/german.ts';
import { deckStyleColor } from '#/data/decks/decks.ts';
import type { Deck, Flashcard } from '#/data/model/records.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useMediaQuery } from '#/shell/hooks/useMediaQuery.ts';
import { Badge } from '#/shell/kit/Badge.tsx';
import { Button } from '#/shell/kit/Button.tsx';
import { SubjectTile, Tile } from '#/shell/kit/Tile.tsx';
import { WindowedList } from '#/shell/kit/WindowedList.tsx';
import { deckStudyRequest } from '../../decks/deckLists.ts';
import type { StudyRequest } from '../session/useStudy.ts';
import { sideLanguage } from '../speech/sideLanguage.ts';
import { type BoxDeck, type BoxSubject, groupBoxCards } from './boxGroups.ts';

/** Headings and cards are rows of one list, so that only the visible ones are rendered. */
type Row =
  ({ kind: 'subject' } & BoxSubject) | ({ kind: 'deck' } & BoxDeck) | ({ kind: 'cards' } & BoxDeck);

interface BoxCardListProps {
  cards: Flashcard[];
  onStudy?: (request: StudyRequest) => void;
}

export function BoxCardList({ cards, onStudy }: BoxCardListProps) {
  const decks = useAppStore((state) => state.decks);
  const subjects = useAppStore((state) => state.subjects);
  const columns = useMediaQuery('(min-width: 640px)') ? 2 : 1;
  const rows = useMemo(
    () => rowsOf(groupBoxCards(cards, decks, subjects), columns),
    [cards, decks, subjects, columns],
  );

  return (
    <WindowedList items={rows} keyOf={(_, index) => index} rowHeight={96} gap={8}>
      {(row, index) => {
        if (row.kind === 'subject') return <SubjectHeading {...row} isFirst={index === 0} />;
        if (row.kind === 'deck') return <DeckHeading {...row} onStudy={onStudy} />;
        return (
          <div className="grid gap-2 sm:grid-cols-2">
            {row.cards.map((card) => (
              <CardTile key={card.id} card={card} deck={row.deck} />
            ))}
          </div>
        );
      }}
    </WindowedList>
  );
}

function rowsOf(groups: BoxSubject[], columns: number): Row[] {
  const rows: Row[] = [];
  for (const group of groups) {
    rows.push({ kind: 'subject', ...group });
    for (const { deck, cards } of group.decks) {
      rows.push({ kind: 'deck', deck, cards });
      for (let start = 0; start < cards.length; start += columns) {
        rows.push({ kind: 'cards', deck, cards: cards.slice(start, start + columns) });
      }
    }
  }
  return rows;
}

function SubjectHeading({ subject, cardCount, isFirst }: BoxSubject & { isFirst: boolean }) {
  return (
    <h3 className={isFirst ? undefined : 'pt-5'}>
      <i className="dot tone mr-1" style={{ '--tone': subject?.color ?? 'var(--theme-primary)' }} />{' '}
      {subject?.name ?? 'Allgemein & Ohne Fach'}{' '}
      <span className="small font-normal font-sans">({countOf(cardCount, 'Karte', 'Karten')})</span>
    </h3>
  );
}

function DeckHeading({ deck, cards, onStudy }: BoxDeck & BoxCardListProps) {
  const color = deckStyleColor(deck ?? {});
  return (
    <div className="flex items-center gap-2.5 pt-1">
      {deck ? (
        <SubjectTile subject={{ ...deck, color }} size="sm" />
      ) : (
        <Tile size="sm" off>
          <Layers aria-hidden="true" />
        </Tile>
      )}
      <div className="flex grow flex-wrap items-center gap-x-2">
        <b className="hyphens-auto wrap-anywhere font-semibold text-strong">
          {deck?.name ?? 'Karteikasten'}
        </b>
        <Badge tone={color}>{countOf(cards.length, 'Karte', 'Karten')}</Badge>
      </div>
      {deck && onStudy && (
        <Button variant="text" size="sm" onClick={() => onStudy(deckStudyRequest(deck, cards))}>
          Stapel üben
        </Button>
      )}
    </div>
  );
}

function CardTile({ card, deck }: { card: Flashcard; deck?: Deck }) {
  return (
    <div className="well hyphens-auto wrap-anywhere grid grid-cols-2 content-start gap-x-3 gap-y-0.5 px-3.5 py-3">
      <span className="caps cut">{deck?.frontLabel || 'Vorderseite'}</span>
      <p
        className="row-start-2 line-clamp-3 font-semibold text-strong"
        lang={sideLanguage(deck?.frontLabel)}
      >
        {card.front}
      </p>
      <span className="caps cut">{deck?.backLabel || 'Rückseite'}</span>
      <p className="line-clamp-3" lang={sideLanguage(deck?.backLabel)}>
        {card.back}
      </p>
      {(card.correctCount > 0 || card.wrongCount > 0) && (
        <p className="num col-span-2 flex gap-3 font-semibold text-xs">
          <span className="good">✓ {card.correctCount}</span>
          <span className="bad">✕ {card.wrongCount}</span>
        </p>
      )}
    </div>
  );
}
