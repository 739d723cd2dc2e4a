import {
  Ellipsis,
  FileUp,
  FolderPlus,
  Pencil,
  Play,
  Plus,
  RotateCcw,
  Share2,
  Trash2,
} from 'lucide-react';
import { countOf } from '#/data/base/german.ts';
import { deckSubject } from '#/data/decks/deckSubject.ts';
import { deckStyleColor, isVocabDeck } from '#/data/decks/decks.ts';
import { boxCounts, cardsInBox } from '#/data/decks/leitner.ts';
import type { Flashcard } from '#/data/model/records.ts';
import { LEITNER_BOX_COUNT } from '#/data/model/schoolConstants.ts';
import { useAppStore } from '#/data/store/store.ts';
import { ActionMenu, type MenuEntry } from '#/shell/kit/ActionMenu.tsx';
import { Button } from '#/shell/kit/Button.tsx';
import { Card } from '#/shell/kit/Card.tsx';
import { SubjectIcon } from '#/shell/kit/SubjectIcon.tsx';
import { DeckBand } from '../flashcards/DeckBand.tsx';
import { AiGenerateButton } from '../generate/AiGenerateButton.tsx';
import { startStudy } from '../study/session/useStudy.ts';
import { BoxPiles } from './BoxPiles.tsx';
import type { DeckDetailDialog } from './DeckDetailDialogs.tsx';
import { cardsToStudy, deckStudyRequest } from './deckLists.ts';
import type { DeckView } from './useDeckView.ts';

interface DeckHeaderCardProps {
  view: DeckView;
  show: (dialog: DeckDetailDialog) => void;
  onReset: () => void;
  onDelete: () => void;
}

/** What the deck is, how many of its cards are in each box, and what can be done with it. */
export function DeckHeaderCard(props: DeckHeaderCardProps) {
  const { view, show } = props;
  return (
    <Card className="overflow-hidden p-0">
      <DeckBand
        deck={view.deck}
        large
        className="md:px-5"
        action={
          <Button
            className="bg-white/20 text-white"
            icon={<Pencil />}
            title="Kasten bearbeiten"
            onClick={() => show({ kind: 'editDeck' })}
          />
        }
      >
        <DeckFacts view={view} />
      </DeckBand>
      <div className="grid grid-cols-1 gap-4 p-(--pad-card)">
        {view.cards.length > 0 && <DeckBoxes view={view} />}
        <ActionRow {...props} />
      </div>
    </Card>
  );
}

function DeckFacts({ view: { deck, cards, topicCount } }: { view: DeckView }) {
  const subject = useAppStore((state) => deckSubject(deck, state.subjects));
  return (
    <div className="flex flex-wrap items-center gap-x-3">
      <span>
        {isVocabDeck(deck) && 'Vokabeln · '}
        {countOf(cards.length, 'Karte', 'Karten')} ·{' '}
        <span className="whitespace-nowrap">{countOf(topicCount, 'Thema', 'Themen')}</span>
      </span>
      {subject && (
        <span className="flex items-center gap-1">
          <SubjectIcon subject={subject} className="size-3.5" />
          {subject.name}
        </span>
      )}
    </div>
  );
}

function DeckBoxes({ view: { deck, cards, due } }: { view: DeckView }) {
  return (
    <div>
      <div className="mb-1 flex items-baseline justify-between">
        <h2 className="caps">Lernstufen</h2>
        <span className="num font-semibold text-second text-sm">{due.length} fällig</span>
      </div>
      <BoxPiles
        className="[--pile-height:58px]"
        counts={boxCounts(cards)}
        fullCount={cards.length}
        color={deckStyleColor(deck)}
        disablesEmpty
        caption={({ box }) => (box === LEITNER_BOX_COUNT ? `${box} ✓` : box)}
        onChoose={(box) =>
          startStudy(deckStudyRequest(deck, cardsInBox(cards, box), `Stufe ${box}`))
        }
      />
    </div>
  );
}

function ActionRow({ view: { deck, cards, due }, show, onReset, onDelete }: DeckHeaderCardProps) {
  const study = (chosen: Flashcard[]) => startStudy(deckStudyRequest(deck, chosen));
  const entries: MenuEntry[] = [
    { label: 'Thema hinzufügen', icon: <FolderPlus />, action: () => show({ kind: 'newTopic' }) },
    { label: 'Importieren', icon: <FileUp />, action: () => show({ kind: 'import' }) },
    { label: 'Teilen', icon: <Share2 />, action: () => show({ kind: 'share' }) },
    { label: 'Fortschritt zurücksetzen', icon: <RotateCcw />, action: onReset },
    { label: 'Kasten löschen', icon: <Trash2 />, action: onDelete, danger: true },
  ];

  return (
    <div className="flex flex-wrap justify-between gap-2">
      {cards.length > 0 && (
        <div className="flex flex-wrap gap-2 *:flex-auto max-md:flex-auto max-md:*:px-3">
          <Button variant="primary" icon={<Play />} onClick={() => study(cardsToStudy(cards))}>
            {due.length > 0 ? `${due.length} fällige lernen` : 'Lernen'}
          </Button>
          {due.length > 0 && due.length < cards.length && (
            <Button onClick={() => study(cards)}>Alle {cards.length} lernen</Button>
          )}
        </div>
      )}
      <div className="flex flex-wrap gap-2 *:not-last:flex-auto max-md:flex-auto max-md:*:not-last:px-3">
        <Button icon={<Plus />} onClick={() => show({ kind: 'card' })}>
          Karte
        </Button>
        <AiGenerateButton onClick={() => show({ kind: 'wizard' })} />
        <ActionMenu icon={<Ellipsis />} label="Weitere Aktionen" entries={entries} />
      </div>
    </div>
  );
}
