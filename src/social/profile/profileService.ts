import type { BackendClient } from '#/data/clients/backend.ts';
import type { AuthUser } from '#/data/store/core/types.ts';
import { generateFriendCode } from '#/shell/links/friendCodes.ts';

const FRIEND_CODE_INSERT_TRIES = 8;
const TAKEN = '23505';

/** Gives a new account its public profile, with a friend code that nobody else has. */
export async function ensureProfile(backend: BackendClient, user: AuthUser): Promise<void> {
  const profiles = () => backend.from('user_profiles');
  const { data } = await profiles().select('user_id').eq('user_id', user.id).maybeSingle();
  if (data) return;

  for (let tries = 0; tries < FRIEND_CODE_INSERT_TRIES; tries++) {
    const { error } = await profiles().insert({
      user_id: user.id,
      display_name: user.email?.split('@')[0] || 'Anonym',
      friend_code: generateFriendCode(),
    });
    if (!error) return;
    if (error.code !== TAKEN) {
      throw new Error(`Profil konnte nicht angelegt werden: ${error.message}`);
    }
  }
  throw new Error('Kein freier Code gefunden – versuch es nochmal.');
}
