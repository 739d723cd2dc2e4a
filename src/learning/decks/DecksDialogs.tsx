import { useNavigate } from 'react-router';
import { useAiFeatures } from '#/data/hooks/useFeatureFlags.ts';
import { useAppStore } from '#/data/store/store.ts';
import { DeckEditorDialog } from '../flashcards/DeckEditorDialog.tsx';
import { DeckImportDialog } from '../flashcards/DeckImportDialog.tsx';
import { AiCardWizard } from '../generate/AiCardWizard.tsx';
import { DeckShareDialog } from '../sharing/DeckShareDialog.tsx';
import { LeitnerBoxesDialog } from '../study/boxes/LeitnerBoxesDialog.tsx';
import { startStudy } from '../study/session/useStudy.ts';
import { DeckNameDialog } from './DeckNameDialog.tsx';
import { MoveDeckDialog } from './MoveDeckDialog.tsx';
import { type DecksCommands, type DecksDialog, studyWholeDeck } from './useDecksCommands.ts';

interface DecksDialogsProps {
  dialog: DecksDialog | null;
  commands: DecksCommands;
}

/** The dialogs of the decks page; one is open at a time. */
export function DecksDialogs({ dialog, commands }: DecksDialogsProps) {
  const hasAi = useAiFeatures().cards;
  const navigate = useNavigate();
  const folders = useAppStore((state) => state.deckFolders);
  const { addDeckFolder, updateDeckFolder } = useAppStore.getState();
  const deck = dialog && 'deck' in dialog ? dialog.deck : undefined;
  const folder = dialog?.kind === 'renameFolder' ? dialog.folder : undefined;
  const shownFor = (...kinds: DecksDialog['kind'][]) => ({
    open: dialog !== null && kinds.includes(dialog.kind),
    onClose: commands.close,
  });

  return (
    <>
      <DeckEditorDialog
        {...shownFor('newDeck', 'editDeck')}
        initial={deck}
        onCreated={({ id }) => navigate(`/karteikarten/${id}`)}
      />
      <DeckShareDialog {...shownFor('share')} deck={deck} />
      <MoveDeckDialog
        deck={dialog?.kind === 'move' ? deck : undefined}
        folders={folders}
        onClose={commands.close}
        onPick={(folderId) => deck && commands.moveDeck(deck.id, folderId)}
      />
      <DeckNameDialog
        {...shownFor('newFolder')}
        title="Neuer Ordner"
        placeholder="z. B. Sprachen"
        saveLabel="Anlegen"
        onSubmit={(name) => addDeckFolder({ name })}
      />
      <DeckNameDialog
        {...shownFor('renameFolder')}
        title="Ordner umbenennen"
        initialValue={folder?.name}
        onSubmit={async (name) => folder && updateDeckFolder(folder.id, { name })}
      />
      <DeckImportDialog
        {...shownFor('import')}
        initialText={dialog?.kind === 'import' ? dialog.text : undefined}
      />
      <LeitnerBoxesDialog
        {...shownFor('boxes')}
        initialBox={dialog?.kind === 'boxes' ? dialog.box : undefined}
        onStartStudy={startStudy}
      />
      {hasAi && (
        <AiCardWizard
          {...shownFor('wizard')}
          onStudyDeck={studyWholeDeck}
          onManual={() => commands.show({ kind: 'import' })}
        />
      )}
    </>
  );
}
