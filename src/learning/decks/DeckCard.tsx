import './decks.css';
import {
  EllipsisVertical,
  FolderInput,
  List,
  Pencil,
  Play,
  Plus,
  RotateCcw,
  Share2,
  Trash2,
} from 'lucide-react';
import { memo } from 'react';
import { Link } from 'react-router';
import { countOf } from '#/data/base/german.ts';
import { deckStyleColor, isVocabDeck } from '#/data/decks/decks.ts';
import { boxCounts, deckMastery, LEITNER_BOXES } from '#/data/decks/leitner.ts';
import type { Deck, Flashcard } from '#/data/model/records.ts';
import { ActionMenu, type MenuEntry } from '#/shell/kit/ActionMenu.tsx';
import { Button } from '#/shell/kit/Button.tsx';
import { Card } from '#/shell/kit/Card.tsx';
import { SubjectTile } from '#/shell/kit/Tile.tsx';
import { cardsToStudy } from './deckLists.ts';

export interface DeckCardActions {
  onQuickStudy: (deck: Deck, cards: Flashcard[]) => void;
  onEdit: (deck: Deck) => void;
  onShare: (deck: Deck) => void;
  onMove: (deck: Deck) => void;
  onReset: (deck: Deck) => void;
  onDelete: (deck: Deck) => void;
}

interface DeckCardProps {
  deck: Deck;
  cards: Flashcard[];
  dueCount: number;
  /** Seconds until the tile slides into place. */
  delay: number;
  actions: DeckCardActions;
}

/** The tile of one deck. */
export const DeckCard = memo(function DeckCard(props: DeckCardProps) {
  const { deck, cards, dueCount, delay, actions } = props;
  const path = `/karteikarten/${deck.id}`;

  return (
    <Card hoverable className="deck-tile" delay={delay}>
      <div className="flex items-center gap-1">
        <Link to={path} draggable={false} className="flex min-h-11 grow items-center gap-3">
          <SubjectTile subject={{ ...deck, color: deckStyleColor(deck) }} />
          <span className="grow">
            <b className="title">{deck.name}</b>
            <span className="meta">
              {isVocabDeck(deck) && 'Vokabeln · '}
              {countOf(cards.length, 'Karte', 'Karten')}
            </span>
          </span>
        </Link>
        <ActionMenu
          className="-mr-2 bg-transparent text-muted"
          icon={<EllipsisVertical />}
          title={`Aktionen für „${deck.name}“`}
          label={`Aktionen für ${deck.name}`}
          entries={menuEntries(deck, actions)}
        />
      </div>
      <Mastery cards={cards} />
      {cards.length === 0 ? (
        <Link to={path} draggable={false} className="btn soft">
          <Plus aria-hidden="true" />
          Karten hinzufügen
        </Link>
      ) : (
        <div className="flex gap-2">
          <Button
            variant={dueCount > 0 ? 'soft' : 'plain'}
            className="grow"
            icon={<Play />}
            onClick={() => actions.onQuickStudy(deck, cardsToStudy(cards))}
          >
            {dueCount > 0 ? `Lernen (${dueCount})` : 'Lernen'}
          </Button>
          <Link
            to={path}
            draggable={false}
            className="btn icon"
            title="Karten verwalten"
            aria-label="Karten verwalten"
          >
            <List aria-hidden="true" />
          </Link>
        </div>
      )}
    </Card>
  );
});

function Mastery({ cards }: { cards: Flashcard[] }) {
  const counts = boxCounts(cards);
  const mastered = counts[counts.length - 1];
  return (
    <div className="grid gap-2">
      <div className="deck-box-bar" role="img" aria-label={`Stufen 1 bis 5: ${counts.join(', ')}`}>
        {LEITNER_BOXES.map(
          ({ box, color }, index) =>
            counts[index] > 0 && (
              <i key={box} className="tone" style={{ '--tone': color, flex: counts[index] }} />
            ),
        )}
      </div>
      <p className="flex justify-between text-second text-sm">
        <span>
          <b className="num text-strong">{Math.round(deckMastery(cards) * 100)}%</b> beherrscht
        </span>
        <span>
          <b className="num text-strong">{mastered}</b> {mastered === 1 ? 'sitzt' : 'sitzen'}
        </span>
      </p>
    </div>
  );
}

function menuEntries(deck: Deck, actions: DeckCardActions): MenuEntry[] {
  const { onEdit, onShare, onMove, onReset, onDelete } = actions;
  return [
    { label: 'Bearbeiten', icon: <Pencil />, action: () => onEdit(deck) },
    { label: 'Teilen', icon: <Share2 />, action: () => onShare(deck) },
    { label: 'In Ordner verschieben', icon: <FolderInput />, action: () => onMove(deck) },
    { label: 'Fortschritt zurücksetzen', icon: <RotateCcw />, action: () => onReset(deck) },
    { label: 'Kasten löschen', icon: <Trash2 />, action: () => onDelete(deck), danger: true },
  ];
}
