import { now } from '../base/clock.ts';
import { compareGerman } from '../base/german.ts';
import { openBackend, type TableRow } from '../clients/backend.ts';
import { backendFailureText } from '../clients/connectionFailure.ts';
import type { FriendLists, FriendRequest, UserProfile } from '../model/friendTypes.ts';
import { syncChannelName } from '../sync/liveChannel.ts';
import { fetchMyBlockedUserIds } from './groupMemberService.ts';
import { requireParentConsent } from './parentConsentService.ts';
import { fetchProfiles, lookupByFriendCode, toSocialProfile } from './profileService.ts';
import { requireSignedIn, type SignedIn, signedIn, UNIQUE_VIOLATION } from './signedInService.ts';
import { notifySocial } from './socialNotifyService.ts';

type FriendshipRow = Omit<TableRow<'friendships'>, 'responded_at'>;

const FRIENDSHIP_COLUMNS = 'id, requester, addressee, status, created_at';

/**
 * Without people who are hidden for now, by a block of either side or for want of the parents'
 * consent. Fails when something cannot be read, so that a pupil who is offline keeps the last lists.
 */
export async function fetchFriendsAndRequests(): Promise<FriendLists> {
  const lists: FriendLists = { friends: [], incoming: [], outgoing: [] };
  const account = await signedIn();
  if (!account) return lists;

  const [rows, blockedIds] = await Promise.all([
    fetchMyFriendships(account),
    fetchMyBlockedUserIds(),
  ]);
  const otherId = (row: FriendshipRow) =>
    row.requester === account.userId ? row.addressee : row.requester;
  const profiles = await fetchProfiles(rows.map(otherId));

  for (const row of rows) {
    const profile = profiles.get(otherId(row));
    // Whoever blocks somebody still sees the profile.
    if (!profile || blockedIds.has(profile.user_id)) continue;
    const other = toSocialProfile(profile);
    if (row.status === 'accepted') {
      const friendsSince = Date.parse(row.created_at);
      lists.friends.push({ ...other, friendshipId: row.id, friendsSince });
    } else {
      lists[row.addressee === account.userId ? 'incoming' : 'outgoing'].push(toRequest(row, other));
    }
  }
  lists.friends.sort((a, b) => compareGerman(a.displayName, b.displayName));
  return lists;
}

export async function requestFriendshipByCode(code: string): Promise<FriendRequest> {
  const account = await requireSignedIn();
  requireParentConsent(account.userId);

  const other = await lookupByFriendCode(code);
  if (!other) throw new Error('Freundecode nicht gefunden. Tippfehler?');
  if (other.userId === account.userId) throw new Error('Das ist dein eigener Code.');

  const row = await insertRequest(account, other.userId);
  if (!row) {
    throw new Error(`Mit ${other.displayName} besteht schon eine Anfrage oder Freundschaft.`);
  }
  return toRequest(row, other);
}

export async function requestFriendshipWithUser(userId: string): Promise<void> {
  const account = await requireSignedIn();
  requireParentConsent(account.userId);
  if (userId === account.userId) throw new Error('Das bist du selbst.');

  const row = await insertRequest(account, userId);
  if (!row) throw new Error('Es besteht schon eine Anfrage oder Freundschaft.');
}

export async function acceptFriendship(friendshipId: string): Promise<void> {
  const backend = await openBackend();
  if (!backend) return;
  const { error } = await backend
    .from('friendships')
    .update({ status: 'accepted', responded_at: new Date(now()).toISOString() })
    .eq('id', friendshipId);
  if (error) throw new Error(`Annehmen fehlgeschlagen: ${backendFailureText(error)}`);
  notifySocial({ type: 'friend_accept', friendshipId });
}

/** Declines or withdraws a request, or ends a friendship. */
export async function deleteFriendship(friendshipId: string): Promise<void> {
  const backend = await openBackend();
  if (!backend) return;
  const { error } = await backend.from('friendships').delete().eq('id', friendshipId);
  if (error) throw new Error(`Aktion fehlgeschlagen: ${backendFailureText(error)}`);
}

/**
 * Calls back whenever a friendship of the pupil may have changed, also when a channel has
 * connected: what happened before that, or during an outage, is never delivered.
 */
export function subscribeFriendships(onChange: () => void): () => void {
  let isWanted = true;
  let close = () => {};

  async function open() {
    const account = await signedIn();
    if (!account || !isWanted) return;
    const channels = ['requester', 'addressee'].map((side) => openChannel(account, side, onChange));
    close = () => {
      for (const channel of channels) void account.backend.removeChannel(channel);
    };
  }

  open().catch((error) => console.warn('subscribeFriendships error:', error));
  return () => {
    isWanted = false;
    close();
  };
}

function openChannel({ backend, userId }: SignedIn, side: string, onChange: () => void) {
  const filter = `${side}=eq.${userId}`;
  return backend
    .channel(syncChannelName(`friendships:${userId}:${side}`))
    .on(
      'postgres_changes',
      { event: '*', schema: 'public', table: 'friendships', filter },
      onChange,
    )
    .subscribe((status) => {
      if (status === 'SUBSCRIBED') onChange();
    });
}

async function fetchMyFriendships({ backend, userId }: SignedIn): Promise<FriendshipRow[]> {
  const { data } = await backend
    .from('friendships')
    .select(FRIENDSHIP_COLUMNS)
    .or(`requester.eq.${userId},addressee.eq.${userId}`)
    .order('created_at', { ascending: false })
    .throwOnError();
  return data;
}

/** Null when the two have a row already. */
async function insertRequest(account: SignedIn, addressee: string): Promise<FriendshipRow | null> {
  const { data, error } = await account.backend
    .from('friendships')
    .insert({ requester: account.userId, addressee, status: 'pending' })
    .select(FRIENDSHIP_COLUMNS)
    .single();
  if (error?.code === UNIQUE_VIOLATION) return null;
  if (error) throw new Error(`Anfrage konnte nicht gesendet werden: ${backendFailureText(error)}`);
  notifySocial({ type: 'friend_request', friendshipId: data.id });
  return data;
}

function toRequest(row: FriendshipRow, other: UserProfile): FriendRequest {
  return { ...other, id: row.id, createdAt: Date.parse(row.created_at) };
}
