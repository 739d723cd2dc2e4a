import { randomUUID } from 'node:crypto';
import type { SupabaseClient } from '@supabase/supabase-js';

const BUCKET = 'avatars';

/** The name that earlier versions of the app give to every profile picture. */
const KNOWN_NAME = 'avatar.jpg';

/** If the job handled pupils one after another, it would take longer than a function may run. */
const PUPILS_AT_ONCE = 20;

/**
 * Anybody who knows the address of a profile picture may load it, so only friends may learn it. Gives
 * pictures with an address that can be guessed another one, and deletes pictures that no profile has
 * shown since `before`. Throws at the end if it has failed for any pupil.
 */
export async function tidyAvatars(admin: SupabaseClient, before: number): Promise<void> {
  const { data: paths } = await admin.rpc('files_to_tidy', { p_bucket: BUCKET }).throwOnError();
  const userIds = [...new Set((paths as string[]).map((path) => path.split('/', 1)[0] as string))];
  const failures: string[] = [];
  for (let first = 0; first < userIds.length; first += PUPILS_AT_ONCE) {
    const group = userIds.slice(first, first + PUPILS_AT_ONCE).map(async (userId) => {
      await tidyFolder(admin, userId, before).catch((error) =>
        failures.push(`${userId}: ${error.message}`),
      );
    });
    await Promise.all(group);
  }
  if (failures.length > 0) {
    throw new Error(`${failures.length} of ${userIds.length} folders, such as ${failures[0]}`);
  }
}

async function tidyFolder(admin: SupabaseClient, userId: string, before: number): Promise<void> {
  const files = admin.storage.from(BUCKET);
  const { data: stored, error } = await files.list(userId);
  if (error) throw error;
  const { data: profile } = await admin
    .from('profiles')
    .select('avatar_url')
    .eq('user_id', userId)
    .maybeSingle()
    .throwOnError();
  const url: string = profile?.avatar_url ?? '';

  const unused = stored
    .filter(
      ({ name, updated_at }) => !url.includes(`/${name}`) && Date.parse(updated_at ?? '') < before,
    )
    .map(({ name }) => name);
  if (url.includes(`/${KNOWN_NAME}`) && stored.some(({ name }) => name === KNOWN_NAME)) {
    unused.push(await movePicture(admin, userId, url));
  }
  if (unused.length === 0) return;
  const removal = await files.remove(unused.map((name) => `${userId}/${name}`));
  if (removal.error) throw removal.error;
}

/** Returns which of the two copies is no longer needed. */
async function movePicture(admin: SupabaseClient, userId: string, url: string): Promise<string> {
  const files = admin.storage.from(BUCKET);
  const picture = await files.download(`${userId}/${KNOWN_NAME}`);
  if (picture.error) throw picture.error;
  const newName = `${randomUUID()}.jpg`;
  const copy = await files.upload(`${userId}/${newName}`, picture.data, {
    contentType: 'image/jpeg',
    cacheControl: '86400',
  });
  if (copy.error) throw copy.error;

  const newUrl = url.replace(new RegExp(`/${KNOWN_NAME}.*$`), `/${newName}`);
  const { data: isReplaced } = await admin
    .rpc('replace_avatar', { p_user_id: userId, p_from: url, p_to: newUrl })
    .throwOnError();
  return isReplaced ? KNOWN_NAME : newName;
}
