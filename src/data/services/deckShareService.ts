import * as v from 'valibot';
import { now } from '../base/clock.ts';
import { newId } from '../base/newId.ts';
import { isBackendConfigured, openBackend } from '../clients/backend.ts';
import { backendFailureText } from '../clients/connectionFailure.ts';
import type { DeckFile } from '../decks/deckFile.ts';
import type { IncomingDeckShare } from '../store/core/types.ts';
import { requireSignedIn, signedIn } from './signedInService.ts';

const Named = v.object({ name: v.string() });
const WithCards = v.object({ cards: v.array(v.unknown()) });

const SHARE_COLUMNS = 'id, sender_id, sender_name, deck_name, card_count, payload, created_at';

/** Sends a deck to friends, who also get the pupil's name; returns how many get it. */
export async function insertDeckShares(file: DeckFile, recipientIds: string[]): Promise<number> {
  if (!isBackendConfigured || recipientIds.length === 0) return 0;
  const { backend, userId } = await requireSignedIn();

  const createdAt = now();
  const rows = recipientIds.map((recipientId) => ({
    id: newId(),
    sender_id: userId,
    recipient_id: recipientId,
    deck_name: file.name,
    card_count: file.cards.length,
    payload: file,
    created_at: createdAt,
  }));
  const { error } = await backend.from('deck_shares').insert(rows);
  if (error) throw new Error(`Senden fehlgeschlagen: ${backendFailureText(error)}`);
  return rows.length;
}

/** The decks that friends sent, newest first. Throws when the request fails. */
export async function fetchIncomingDeckShares(): Promise<IncomingDeckShare[]> {
  const account = await signedIn();
  if (!account) return [];

  const { data } = await account.backend
    .from('deck_shares')
    .select(SHARE_COLUMNS)
    .eq('recipient_id', account.userId)
    .order('created_at', { ascending: false })
    .throwOnError();
  return data.map((row) => ({
    id: row.id,
    senderId: row.sender_id,
    senderName: row.sender_name ?? 'Ein Freund',
    deckName: row.deck_name ?? (v.is(Named, row.payload) ? row.payload.name : 'Kasten'),
    cardCount: row.card_count ?? (v.is(WithCards, row.payload) ? row.payload.cards.length : 0),
    payload: row.payload,
    createdAt: row.created_at,
  }));
}

export async function deleteDeckShare(id: string): Promise<void> {
  const backend = await openBackend();
  if (!backend) return;
  const { error } = await backend.from('deck_shares').delete().eq('id', id);
  if (error) console.warn('deleteDeckShare error:', error.message);
}
