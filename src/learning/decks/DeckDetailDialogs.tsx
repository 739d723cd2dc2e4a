import { useAiFeatures } from '#/data/hooks/useFeatureFlags.ts';
import type { CardTopic, Deck, Flashcard } from '#/data/model/records.ts';
import { useAppStore } from '#/data/store/store.ts';
import { CardEditorDialog } from '../flashcards/CardEditorDialog.tsx';
import { DeckEditorDialog } from '../flashcards/DeckEditorDialog.tsx';
import { DeckImportDialog } from '../flashcards/DeckImportDialog.tsx';
import { AiCardWizard } from '../generate/AiCardWizard.tsx';
import { DeckShareDialog } from '../sharing/DeckShareDialog.tsx';
import { DeckConfirmDialog } from './DeckConfirmDialog.tsx';
import { DeckNameDialog } from './DeckNameDialog.tsx';
import { studyWholeDeck } from './useDecksCommands.ts';

export type DeckDetailDialog =
  | { kind: 'editDeck' | 'share' | 'import' | 'wizard' | 'newTopic' }
  | { kind: 'card'; card?: Flashcard; topicId?: string }
  | { kind: 'renameTopic'; topic: CardTopic }
  | { kind: 'deleteTopic'; topic: CardTopic; cardCount: number };

interface DeckDetailDialogsProps {
  deck: Deck;
  dialog: DeckDetailDialog | null;
  show: (dialog: DeckDetailDialog | null) => void;
  onDeleteTopic: (topic: CardTopic, mode: 'orphan' | 'wipe') => void;
  onDeckDeleted: () => void;
}

/** The dialogs of a deck's page; one is open at a time. */
export function DeckDetailDialogs({
  deck,
  dialog,
  show,
  onDeleteTopic,
  onDeckDeleted,
}: DeckDetailDialogsProps) {
  const hasAi = useAiFeatures().cards;
  const { addTopic, updateTopic } = useAppStore.getState();
  const editing = dialog?.kind === 'card' ? dialog : undefined;
  const topic = dialog && 'topic' in dialog ? dialog.topic : undefined;
  const cardCount = dialog?.kind === 'deleteTopic' ? dialog.cardCount : 0;
  const shownFor = (kind: DeckDetailDialog['kind']) => ({
    open: dialog?.kind === kind,
    onClose: () => show(null),
  });

  return (
    <>
      <DeckEditorDialog {...shownFor('editDeck')} initial={deck} onDeleted={onDeckDeleted} />
      <CardEditorDialog
        {...shownFor('card')}
        deckId={deck.id}
        initial={editing?.card}
        defaultTopicId={editing?.topicId}
      />
      <DeckShareDialog {...shownFor('share')} deck={deck} />
      <DeckImportDialog {...shownFor('import')} deckName={deck.name} intoDeckId={deck.id} />
      <DeckNameDialog
        {...shownFor('newTopic')}
        title="Neues Thema"
        placeholder="z. B. Unregelmäßige Verben"
        saveLabel="Anlegen"
        onSubmit={(name) => addTopic({ deckId: deck.id, name })}
      />
      <DeckNameDialog
        {...shownFor('renameTopic')}
        title="Thema umbenennen"
        initialValue={topic?.name}
        onSubmit={async (name) => topic && updateTopic(topic.id, { name })}
      />
      <DeckConfirmDialog
        {...shownFor('deleteTopic')}
        title={`Thema „${topic?.name}“ löschen?`}
        description={`In diesem Thema ${cardCount === 1 ? 'liegt 1 Karte' : `liegen ${cardCount} Karten`}. Was soll damit passieren?`}
        choices={[
          { label: 'Karten behalten', action: () => topic && onDeleteTopic(topic, 'orphan') },
          {
            label: cardCount === 1 ? 'Karte mitlöschen' : 'Karten mitlöschen',
            danger: true,
            action: () => topic && onDeleteTopic(topic, 'wipe'),
          },
        ]}
      />
      {hasAi && (
        <AiCardWizard {...shownFor('wizard')} intoDeckId={deck.id} onStudyDeck={studyWholeDeck} />
      )}
    </>
  );
}
