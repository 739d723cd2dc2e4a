import { createQueue } from '../base/inOrder.ts';
import { backendFailureText } from '../clients/connectionFailure.ts';
import type { UserProfile } from '../model/friendTypes.ts';
import {
  FRIEND_CODE_LENGTH,
  generateFriendCode,
  normalizeFriendCode,
} from '../social/friendCodes.ts';
import { ANONYMOUS, BLOCKED_NAME_MESSAGE, isBlockedName } from '../social/wordFilter.ts';
import { IDS_PER_REQUEST, inBatches } from '../sync/tombstones.ts';
import {
  NO_BACKEND_MESSAGE,
  readyBackend,
  requireSignedIn,
  type SignedIn,
  UNIQUE_VIOLATION,
} from './signedInService.ts';

export interface ProfileRow {
  user_id: string;
  display_name: string;
  /** Like the picture, null before a friendship. */
  friend_code: string | null;
  avatar_url: string | null;
}

const PROFILE_COLUMNS = 'user_id, display_name, friend_code, avatar_url';
const FRIEND_CODE_INSERT_TRIES = 8;

/** Runs profile requests one by one, so that simultaneous first calls create only one row. */
const inTurn = createQueue();
let myProfile: UserProfile | null = null;

/**
 * The pupil's profile, created on first use and renamed when another name is given. `known` is the
 * profile if the caller has just read it.
 */
export async function getOrCreateMyProfile(
  name?: string,
  known?: UserProfile | null,
): Promise<UserProfile> {
  if (isBlockedName(name)) throw new Error(BLOCKED_NAME_MESSAGE);
  const account = await requireSignedIn();
  return inTurn(async () => {
    if (myProfile?.userId !== account.userId || (name && name !== myProfile.displayName)) {
      myProfile = await ensureProfile(account, name, known);
    }
    return myProfile;
  });
}

export function forgetMyProfile(): void {
  myProfile = null;
}

/** The profile with a friend code that was typed or came with a link; null if there is none. */
export async function lookupByFriendCode(input: string): Promise<UserProfile | null> {
  const backend = await readyBackend();
  if (!backend) throw new Error(NO_BACKEND_MESSAGE);

  const code = normalizeFriendCode(input);
  if (code.length !== FRIEND_CODE_LENGTH) {
    throw new Error(`Code muss ${FRIEND_CODE_LENGTH} Zeichen lang sein.`);
  }

  const { data, error } = await backend
    .rpc('find_user_by_friend_code', { p_code: code })
    .maybeSingle<Omit<ProfileRow, 'friend_code'>>();
  if (error) throw new Error(`Fehler beim Suchen: ${backendFailureText(error)}`);
  return data && toSocialProfile({ ...data, friend_code: code });
}

/** By user id; the backend omits profiles hidden from the pupil. Throws if the request fails. */
export async function fetchProfiles(userIds: string[]): Promise<Map<string, ProfileRow>> {
  const backend = userIds.length > 0 ? await readyBackend() : null;
  if (!backend) return new Map();

  const answers = await Promise.all(
    inBatches([...new Set(userIds)], IDS_PER_REQUEST).map((ids) =>
      backend
        .from('user_profiles')
        .select(PROFILE_COLUMNS)
        .in('user_id', ids)
        .overrideTypes<ProfileRow[], { merge: false }>()
        .throwOnError(),
    ),
  );
  return new Map(answers.flatMap(({ data }) => data).map((row) => [row.user_id, row]));
}

export function toSocialProfile(row: ProfileRow): UserProfile {
  return {
    userId: row.user_id,
    displayName: row.display_name,
    friendCode: row.friend_code ?? '',
    avatarUrl: row.avatar_url ?? undefined,
  };
}

async function ensureProfile(
  account: SignedIn,
  name?: string,
  known?: UserProfile | null,
): Promise<UserProfile> {
  const isOwn = known?.userId === account.userId;
  const existing = isOwn ? known : await readOwnProfile(account);
  const profile = existing ?? (await createProfile(account));
  if (!name || name === profile.displayName) return profile;

  // If this fails, the next start tries again, because the stored name still differs.
  await account.backend
    .from('user_profiles')
    .update({ display_name: name })
    .eq('user_id', account.userId);
  return { ...profile, displayName: name };
}

async function readOwnProfile({ backend, userId }: SignedIn): Promise<UserProfile | null> {
  const { data } = await backend
    .from('user_profiles')
    .select(PROFILE_COLUMNS)
    .eq('user_id', userId)
    .maybeSingle<ProfileRow>();
  return data && toSocialProfile(data);
}

async function createProfile(account: SignedIn): Promise<UserProfile> {
  for (let tries = 0; tries < FRIEND_CODE_INSERT_TRIES; tries++) {
    const row = {
      user_id: account.userId,
      display_name: ANONYMOUS,
      friend_code: generateFriendCode(),
    };
    const { error } = await account.backend.from('user_profiles').insert(row);
    if (!error) return toSocialProfile({ ...row, avatar_url: null });
    if (error.code !== UNIQUE_VIOLATION) {
      throw new Error(`Profil konnte nicht angelegt werden: ${backendFailureText(error)}`);
    }
    // The error means that either the friend code is taken or the account already has a profile.
    const existing = await readOwnProfile(account);
    if (existing) return existing;
  }
  throw new Error('Kein freier Code gefunden – versuch es nochmal.');
}
