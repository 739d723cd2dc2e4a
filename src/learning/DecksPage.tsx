import { FolderPlus, Layers, Plus } from 'lucide-react';
import { useAiFeatures } from '#/data/hooks/useFeatureFlags.ts';
import { useAppStore } from '#/data/store/store.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { EmptyCard } from '#/shell/kit/EmptyState.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { PageLayout } from '#/shell/kit/PageLayout.tsx';
import { DeckShelf } from './decks/DeckShelf.tsx';
import { DecksDialogs } from './decks/DecksDialogs.tsx';
import { NotSavedNotice } from './decks/NotSavedNotice.tsx';
import { StudyOverview } from './decks/StudyOverview.tsx';
import { type DecksCommands, useDecksCommands } from './decks/useDecksCommands.ts';
import { AiGenerateButton } from './generate/AiGenerateButton.tsx';
import { IncomingDeckShares } from './sharing/IncomingDeckShares.tsx';
import { useImportQuery } from './sharing/useImportQuery.ts';
import { useFlashcards } from './study/session/useStudy.ts';

export function DecksPage() {
  const decks = useAppStore((state) => state.decks);
  const hasFolders = useAppStore((state) => state.deckFolders.length > 0);
  const hasShares = useAppStore((state) => state.incomingDeckShares.length > 0);
  const cards = useFlashcards();
  const { dialog, commands, hasFailed } = useDecksCommands();
  const { show } = commands;
  const isEmpty = decks.length === 0 && !hasShares;
  const isLinkUnreadable = useImportQuery((file) =>
    show({ kind: 'import', text: JSON.stringify(file) }),
  );

  return (
    <PageLayout
      title="Karteikarten"
      subtitle="Lerne mit dem Leitner-System – richtig Beantwortetes kommt seltener dran."
      actions={!isEmpty && <HeaderActions show={show} />}
      contentClassName="stack"
    >
      {isLinkUnreadable && <Notice>Der geteilte Link konnte nicht gelesen werden.</Notice>}
      {hasFailed && <NotSavedNotice />}
      <IncomingDeckShares />
      {cards.length > 0 && (
        <StudyOverview cards={cards} onOpenBox={(box) => show({ kind: 'boxes', box })} />
      )}
      {(decks.length > 0 || hasFolders) && (
        <DeckShelf decks={decks} cards={cards} commands={commands} />
      )}
      {isEmpty && <NoDecks show={show} />}
      <DecksDialogs dialog={dialog} commands={commands} />
    </PageLayout>
  );
}

function HeaderActions({ show }: Pick<DecksCommands, 'show'>) {
  return (
    <div className="flex flex-wrap gap-2 max-sm:w-full max-sm:*:flex-auto max-sm:*:px-1">
      <Button
        className="max-sm:w-11 max-sm:flex-none!"
        icon={<FolderPlus />}
        onClick={() => show({ kind: 'newFolder' })}
      >
        <span className="max-sm:sr-only">Ordner</span>
      </Button>
      <Button icon={<Plus />} onClick={() => show({ kind: 'newDeck' })}>
        Neuer Kasten
      </Button>
      <AiGenerateButton onClick={() => show({ kind: 'wizard' })} />
    </div>
  );
}

function NoDecks({ show }: Pick<DecksCommands, 'show'>) {
  const description = useAiFeatures().cards
    ? 'Leg einen Kasten an und füll ihn mit Karten – manuell oder per KI-Import aus deinen Notizen.'
    : 'Leg einen Kasten an und füll ihn mit Karten – ganz einfach manuell.';
  return (
    <EmptyCard
      className="w-full max-w-xl justify-self-center"
      icon={<Layers aria-hidden="true" />}
      title="Noch keine Kästen"
      description={description}
      action={
        <div className="flex flex-wrap justify-center gap-x-2">
          <Button variant="primary" icon={<Plus />} onClick={() => show({ kind: 'newDeck' })}>
            Neuer Kasten
          </Button>
          <AiGenerateButton onClick={() => show({ kind: 'wizard' })} />
          <Button icon={<FolderPlus />} onClick={() => show({ kind: 'newFolder' })}>
            Ordner
          </Button>
        </div>
      }
    />
  );
}
