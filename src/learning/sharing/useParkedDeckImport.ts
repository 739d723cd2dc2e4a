import { useEffect, useEffectEvent } from 'react';
import { useLocation, useNavigate } from 'react-router';
import { DeckFileError } from '#/data/decks/deckFile.ts';
import { readStored, removeStored } from '#/data/device/deviceStorage.ts';
import { useAppStore } from '#/data/store/store.ts';
import { decodeDeckShareCode } from './deckShareCode.ts';

/** Stores the code of a shared deck that a visitor saved before setting up the planner. */
export const PARKED_DECK_KEY = 'pultino:pending_deck_import';

let isImporting = false;

/** Imports the deck that waits for the end of the setup, and opens it. */
export function useParkedDeckImport(): void {
  const { pathname, search } = useLocation();
  const navigate = useNavigate();
  // Not into the demo's planner, which is deleted when the demo ends.
  const isReady = useAppStore(({ settings }) => settings?.onboarded && !settings.demo);

  const openDeck = useEffectEvent((id: string) => navigate(`/karteikarten/${id}`));

  // biome-ignore lint/correctness/useExhaustiveDependencies: each navigation tries again
  useEffect(() => {
    if (isReady) void importParkedDeck().then((id) => id && openDeck(id));
  }, [isReady, pathname, search]);
}

/** Returns the deck's id. Removes the code once the deck is stored, or if it is unreadable. */
async function importParkedDeck(): Promise<string | null> {
  const code = readStored(PARKED_DECK_KEY);
  if (!code || isImporting) return null;
  isImporting = true;
  try {
    const file = await decodeDeckShareCode(code);
    const deck = await useAppStore.getState().importDeck(file);
    removeStored(PARKED_DECK_KEY);
    return deck.id;
  } catch (error) {
    if (error instanceof DeckFileError) removeStored(PARKED_DECK_KEY);
    console.warn('importParkedDeck error:', error);
    return null;
  } finally {
    isImporting = false;
  }
}
