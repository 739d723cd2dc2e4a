import { exportDeck } from '../../decks/deckFile.ts';
import type { Deck } from '../../model/records.ts';
import {
  deleteDeckShare,
  fetchIncomingDeckShares,
  insertDeckShares,
} from '../../services/deckShareService.ts';
import type { GetState, SetState } from '../core/types.ts';

export type DeckShareActions = ReturnType<typeof createDeckShareActions>;

/** Decks that friends send each other. */
export function createDeckShareActions(set: SetState, get: GetState) {
  function forgetShare(id: string): void {
    set(({ incomingDeckShares }) => ({
      incomingDeckShares: incomingDeckShares.filter((share) => share.id !== id),
    }));
  }

  return {
    /** Answers how many friends get it. */
    async sendDeckToFriends(deckId: string, friendIds: string[]): Promise<number> {
      const { decks, cardTopics, flashcards, myProfile, settings } = get();
      const deck = decks.find(({ id }) => id === deckId);
      if (!deck || friendIds.length === 0) return 0;
      const file = exportDeck(
        deck,
        cardTopics.filter((topic) => topic.deckId === deckId),
        flashcards.filter((card) => card.deckId === deckId),
      );
      const senderName = myProfile?.displayName || settings?.name || 'Ein Freund';
      return insertDeckShares(file, friendIds, senderName);
    },

    async loadDeckShares(): Promise<void> {
      const { authUser, incomingDeckShares } = get();
      if (!authUser) {
        if (incomingDeckShares.length > 0) set({ incomingDeckShares: [] });
        return;
      }
      try {
        set({ incomingDeckShares: await fetchIncomingDeckShares() });
      } catch (error) {
        console.warn('loadDeckShares failed:', error);
      }
    },

    /** Null when the deck is no longer offered. */
    async acceptDeckShare(id: string): Promise<Deck | null> {
      const share = get().incomingDeckShares.find((offered) => offered.id === id);
      if (!share) return null;
      const deck = await get().importDeck(share.payload);
      await deleteDeckShare(id);
      forgetShare(id);
      return deck;
    },

    async dismissDeckShare(id: string): Promise<void> {
      await deleteDeckShare(id);
      forgetShare(id);
    },
  };
}
