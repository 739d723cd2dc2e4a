import { useState } from 'react';
import { useNavigate } from 'react-router';
import type { DeckFile } from '#/data/decks/deckFile.ts';
import { writeStored } from '#/data/device/deviceStorage.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useAction } from '#/shell/hooks/useAction.ts';
import { useDelay } from '#/shell/hooks/useDelay.ts';
import { PARKED_DECK_KEY } from '../sharing/useParkedDeckImport.ts';

const SAVED_PAUSE_MS = 1000;

export type SharedDeckSaving = ReturnType<typeof useSaveSharedDeck>;

/** Imports the deck and opens it. Without a planner, the import waits until the setup is done. */
export function useSaveSharedDeck(code: string, deck: DeckFile | undefined) {
  const navigate = useNavigate();
  const [savedId, setSavedId] = useState<string | null>(null);
  const isSaved = savedId !== null;
  useDelay(isSaved, SAVED_PAUSE_MS, () => navigate(`/karteikarten/${savedId}`));

  const action = useAction(async () => {
    if (!deck) return;
    const { settings, importDeck } = useAppStore.getState();
    if (settings?.onboarded) return setSavedId((await importDeck(deck)).id);
    writeStored(PARKED_DECK_KEY, code);
    navigate('/setup');
  });

  return { ...action, isSaved, canSave: deck !== undefined && !isSaved };
}
