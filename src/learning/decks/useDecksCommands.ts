import { useMemo, useState } from 'react';
import type { Deck, DeckFolder, Flashcard } from '#/data/model/records.ts';
import { useAppStore } from '#/data/store/store.ts';
import { startStudy } from '../study/session/useStudy.ts';
import type { DeckCardActions } from './DeckCard.tsx';
import { deckStudyRequest } from './deckLists.ts';
import { askToDeleteDeck, askToDeleteFolder, askToResetProgress } from './deckQuestions.tsx';

export type DecksDialog =
  | { kind: 'newDeck' | 'newFolder' | 'wizard' }
  | { kind: 'editDeck' | 'share' | 'move'; deck: Deck }
  | { kind: 'renameFolder'; folder: DeckFolder }
  | { kind: 'import'; text?: string }
  | { kind: 'boxes'; box: number };

export interface DecksCommands extends DeckCardActions {
  show: (dialog: DecksDialog) => void;
  close: () => void;
  moveDeck: (deckId: string, folderId: string | undefined) => void;
  deleteFolder: (folder: DeckFolder, deckCount: number) => void;
}

/** The open dialog of the decks page, and its commands, which stay the same object for `memo`. */
export function useDecksCommands() {
  const [dialog, setDialog] = useState<DecksDialog | null>(null);
  const [hasFailed, setHasFailed] = useState(false);

  const commands = useMemo((): DecksCommands => {
    const { deleteDeck, deleteDeckFolder, resetDeckProgress } = useAppStore.getState();
    const report = (write: Promise<void>) =>
      write.then(
        () => setHasFailed(false),
        () => setHasFailed(true),
      );

    return {
      show: setDialog,
      close: () => setDialog(null),
      onQuickStudy: (deck, cards) => startStudy(deckStudyRequest(deck, cards)),
      onEdit: (deck) => setDialog({ kind: 'editDeck', deck }),
      onShare: (deck) => setDialog({ kind: 'share', deck }),
      onMove: (deck) => setDialog({ kind: 'move', deck }),
      moveDeck: (deckId, folderId) => report(moveDeck(deckId, folderId)),
      async onReset(deck) {
        const isSure = await askToResetProgress(storedCards(deck).length, deck.name);
        if (isSure) await report(resetDeckProgress(deck.id));
      },
      async onDelete(deck) {
        if (await askToDeleteDeck(deck, storedCards(deck).length))
          await report(deleteDeck(deck.id));
      },
      async deleteFolder(folder, deckCount) {
        if (await askToDeleteFolder(folder, deckCount)) await report(deleteDeckFolder(folder.id));
      },
    };
  }, []);

  return { dialog, commands, hasFailed };
}

/** Reads the deck's cards from the store, because a page may not show the latest ones yet. */
export function studyWholeDeck(deck: Deck): void {
  startStudy(deckStudyRequest(deck, storedCards(deck)));
}

function storedCards(deck: Deck): Flashcard[] {
  return useAppStore.getState().flashcards.filter((card) => card.deckId === deck.id);
}

async function moveDeck(deckId: string, folderId: string | undefined): Promise<void> {
  const { decks, updateDeck } = useAppStore.getState();
  const deck = decks.find(({ id }) => id === deckId);
  if (deck && deck.folderId !== folderId) await updateDeck(deckId, { folderId });
}
