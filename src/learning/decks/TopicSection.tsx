import './decks.css';
import { Pencil, Play, Plus, Trash2 } from 'lucide-react';
import type { ReactNode } from 'react';
import { deckStyleColor } from '#/data/decks/decks.ts';
import { leitnerBox } from '#/data/decks/leitner.ts';
import type { Deck, Flashcard } from '#/data/model/records.ts';
import { LEITNER_BOX_COUNT } from '#/data/model/schoolConstants.ts';
import { Badge } from '#/shell/kit/Badge.tsx';
import { Button } from '#/shell/kit/Button.tsx';
import { WindowedList } from '#/shell/kit/WindowedList.tsx';
import { sideLanguage } from '../study/speech/sideLanguage.ts';

const ROW_HEIGHT_PX = 60;

interface TopicSectionProps {
  name: string;
  cards: Flashcard[];
  deck: Deck;
  onAddCard: () => void;
  onEditCard: (card: Flashcard) => void;
  onStudy: () => void;
  /** `onRename` and `onDelete` are absent for the cards without a topic. */
  onRename?: () => void;
  onDelete?: () => void;
}

export function TopicSection(props: TopicSectionProps) {
  const { name, cards, deck, onEditCard } = props;
  return (
    <section
      className="card tone py-1"
      style={{ '--tone': deckStyleColor(deck) }}
      aria-label={name}
    >
      <div className="flex min-h-14 items-center gap-2">
        <i className="dot" />
        <h2 className="hyphens-auto wrap-anywhere line-clamp-2 text-base leading-tight">{name}</h2>
        <span className="small num">{cards.length}</span>
        <div className="-mr-2 ml-auto flex flex-none">
          <Tool
            label="Dieses Thema lernen"
            icon={<Play />}
            disabled={cards.length === 0}
            onClick={props.onStudy}
          />
          <Tool label="Umbenennen" icon={<Pencil />} onClick={props.onRename} />
          <Tool label="Thema löschen" icon={<Trash2 />} onClick={props.onDelete} />
          <Tool label="Karte hinzufügen" icon={<Plus />} onClick={props.onAddCard} />
        </div>
      </div>
      <WindowedList items={cards} keyOf={(card) => card.id} rowHeight={ROW_HEIGHT_PX}>
        {(card) => <CardRow card={card} deck={deck} onClick={() => onEditCard(card)} />}
      </WindowedList>
    </section>
  );
}

function Tool(props: { label: string; icon: ReactNode; disabled?: boolean; onClick?: () => void }) {
  const { label, ...button } = props;
  if (!button.onClick) return null;
  return <Button {...button} className="w-10 bg-transparent text-muted" title={label} />;
}

function CardRow(props: { card: Flashcard; deck: Deck; onClick: () => void }) {
  const { card, deck, onClick } = props;
  const box = leitnerBox(card.box);
  return (
    <button type="button" className="row deck-card-row" onClick={onClick}>
      <span className="grow">
        <b className="cut" lang={sideLanguage(deck.frontLabel)}>
          {card.front}
        </b>
        <small className="cut" lang={sideLanguage(deck.backLabel)}>
          {card.back}
        </small>
      </span>
      <span className="num" title={`Stufe ${box}`}>
        <Badge>
          {box}/{LEITNER_BOX_COUNT}
        </Badge>
      </span>
    </button>
  );
}
