import { FileUp, Layers, Plus, SearchX } from 'lucide-react';
import { useState } from 'react';
import { Link, useNavigate, useParams } from 'react-router';
import { useAiFeatures } from '#/data/hooks/useFeatureFlags.ts';
import type { CardTopic } from '#/data/model/records.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useAction } from '#/shell/hooks/useAction.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { Card } from '#/shell/kit/Card.tsx';
import { EmptyCard, EmptyState } from '#/shell/kit/EmptyState.tsx';
import { PageLayout } from '#/shell/kit/PageLayout.tsx';
import { type DeckDetailDialog, DeckDetailDialogs } from './decks/DeckDetailDialogs.tsx';
import { DeckHeaderCard } from './decks/DeckHeaderCard.tsx';
import { DeckStudyModes } from './decks/DeckStudyModes.tsx';
import { deckStudyRequest } from './decks/deckLists.ts';
import { askToDeleteDeck, askToResetProgress } from './decks/deckQuestions.tsx';
import { NotSavedNotice } from './decks/NotSavedNotice.tsx';
import { TopicSection } from './decks/TopicSection.tsx';
import { type DeckView, useDeckView } from './decks/useDeckView.ts';
import { startStudy } from './study/session/useStudy.ts';

type Show = (dialog: DeckDetailDialog) => void;

export function DeckDetailPage() {
  const view = useDeckView(useParams().deckId);
  const navigate = useNavigate();
  if (!view) return <DeckNotFound />;
  return <DeckPage view={view} onDeleted={() => navigate('/karteikarten', { replace: true })} />;
}

function DeckPage({ view, onDeleted }: { view: DeckView; onDeleted: () => void }) {
  const { deck, cards } = view;
  const [dialog, show] = useState<DeckDetailDialog | null>(null);
  const { deleteDeck, deleteTopic, resetDeckProgress } = useAppStore.getState();
  const writing = useAction((write: () => Promise<void>) => write());
  const removeTopic = (topic: CardTopic, mode?: 'orphan' | 'wipe') =>
    writing.run(() => deleteTopic(topic.id, mode));

  async function reset() {
    if (await askToResetProgress(cards.length)) await resetDeckProgress(deck.id);
  }

  async function remove() {
    if (!(await askToDeleteDeck(deck, cards.length))) return;
    await deleteDeck(deck.id);
    onDeleted();
  }

  function confirmTopicDelete(topic: CardTopic, cardCount: number) {
    if (cardCount === 0) void removeTopic(topic);
    else show({ kind: 'deleteTopic', topic, cardCount });
  }

  return (
    <PageLayout title={deck.name} hideHeader contentClassName="stack">
      {writing.error && <NotSavedNotice />}
      <DeckHeaderCard
        view={view}
        show={show}
        onReset={() => writing.run(reset)}
        onDelete={() => writing.run(remove)}
      />
      {cards.length > 0 ? (
        <div className="stack items-start lg:grid-cols-2">
          <DeckStudyModes view={view} />
          <Topics view={view} show={show} onDelete={confirmTopicDelete} />
        </div>
      ) : (
        <NoCards show={show} />
      )}
      <DeckDetailDialogs
        deck={deck}
        dialog={dialog}
        show={show}
        onDeleteTopic={removeTopic}
        onDeckDeleted={onDeleted}
      />
    </PageLayout>
  );
}

interface TopicsProps {
  view: DeckView;
  show: Show;
  onDelete: (topic: CardTopic, cardCount: number) => void;
}

function Topics({ view: { deck, sections }, show, onDelete }: TopicsProps) {
  return (
    <div className="stack max-lg:order-first">
      {sections.map(({ topic, cards }) => {
        const name = topic?.name ?? 'Ohne Thema';
        return (
          <TopicSection
            key={topic?.id ?? ''}
            name={name}
            cards={cards}
            deck={deck}
            onAddCard={() => show({ kind: 'card', topicId: topic?.id })}
            onEditCard={(card) => show({ kind: 'card', card })}
            onStudy={() => startStudy(deckStudyRequest(deck, cards, name))}
            onRename={topic && (() => show({ kind: 'renameTopic', topic }))}
            onDelete={topic && (() => onDelete(topic, cards.length))}
          />
        );
      })}
    </div>
  );
}

function NoCards({ show }: { show: Show }) {
  const description = useAiFeatures().cards
    ? 'Füge manuell Karten hinzu oder importiere sie per KI/Datei.'
    : 'Füge manuell Karten hinzu oder importiere sie aus einer Datei.';
  return (
    <Card delay={0.06}>
      <EmptyState
        icon={<Layers aria-hidden="true" />}
        title="Noch keine Karten"
        description={description}
        action={
          <div className="flex flex-wrap justify-center gap-x-2">
            <Button variant="primary" icon={<Plus />} onClick={() => show({ kind: 'card' })}>
              Karte hinzufügen
            </Button>
            <Button icon={<FileUp />} onClick={() => show({ kind: 'import' })}>
              Importieren
            </Button>
          </div>
        }
      />
    </Card>
  );
}

function DeckNotFound() {
  return (
    <PageLayout title="Kasten nicht gefunden">
      <EmptyCard
        icon={<SearchX aria-hidden="true" />}
        title="Dieser Kasten existiert nicht"
        description="Vielleicht wurde er gelöscht oder gehört zu einem anderen Schuljahr."
        action={
          <Link className="btn primary" to="/karteikarten">
            Zurück zur Übersicht
          </Link>
        }
      />
    </PageLayout>
  );
}
