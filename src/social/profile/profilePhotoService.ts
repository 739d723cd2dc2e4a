import { now } from '#/data/base/clock.ts';
import { openBackend } from '#/data/clients/backend.ts';
import { ensureProfile } from './profileService.ts';

const BUCKET = 'avatars';
const ONE_DAY_SECONDS = '86400';

export class AvatarRequiresAccountError extends Error {
  override name = 'AvatarRequiresAccountError';
  override message = 'Profilbild braucht einen Cloud-Account. Logge dich erst an.';
}

/** Makes the JPEG the picture of the pupil's public profile; answers its address. */
export async function uploadProfilePhoto(jpeg: Blob): Promise<string> {
  const backend = await openBackend();
  const user = (await backend?.auth.getSession())?.data.session?.user;
  if (!backend || !user) throw new AvatarRequiresAccountError();
  await ensureProfile(backend, user);

  const path = avatarPath(user.id);
  const files = backend.storage.from(BUCKET);
  const upload = await files.upload(path, jpeg, {
    upsert: true,
    contentType: 'image/jpeg',
    cacheControl: ONE_DAY_SECONDS,
  });
  if (upload.error) throw new Error(`Upload fehlgeschlagen: ${upload.error.message}`);

  // Another address for every picture, lest a cache shows the last one.
  const url = `${files.getPublicUrl(path).data.publicUrl}?t=${now()}`;
  const { error } = await backend
    .from('user_profiles')
    .update({ avatar_url: url })
    .eq('user_id', user.id);
  if (error) throw new Error(`Profil konnte nicht aktualisiert werden: ${error.message}`);
  return url;
}

/** Takes the picture out of the public profile. Without an account there is none. */
export async function removeAvatar(): Promise<void> {
  const backend = await openBackend();
  const user = (await backend?.auth.getSession())?.data.session?.user;
  if (!backend || !user) return;
  await backend.storage.from(BUCKET).remove([avatarPath(user.id)]);
  await backend.from('user_profiles').update({ avatar_url: null }).eq('user_id', user.id);
}

function avatarPath(userId: string): string {
  return `${userId}/avatar.jpg`;
}
