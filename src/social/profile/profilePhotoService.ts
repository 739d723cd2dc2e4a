import { now } from '#/data/base/clock.ts';
import { backendFailureText } from '#/data/clients/connectionFailure.ts';
import { forgetMyProfile, getOrCreateMyProfile } from '#/data/services/profileService.ts';
import { type SignedIn, signedIn } from '#/data/services/signedInService.ts';

const BUCKET = 'avatars';
const ONE_DAY_SECONDS = '86400';

class AvatarRequiresAccountError extends Error {
  override name = 'AvatarRequiresAccountError';
  override message = 'Profilbild braucht einen Cloud-Account. Logge dich erst an.';
}

/** Makes the JPEG the picture of the pupil's public profile, and returns its address. */
export async function uploadProfilePhoto(jpeg: Blob): Promise<string> {
  const account = await signedIn();
  if (!account) throw new AvatarRequiresAccountError();
  await getOrCreateMyProfile();

  const path = avatarPath(account.userId);
  const files = account.backend.storage.from(BUCKET);
  const upload = await files.upload(path, jpeg, {
    upsert: true,
    contentType: 'image/jpeg',
    cacheControl: ONE_DAY_SECONDS,
  });
  if (upload.error) throw new Error(`Upload fehlgeschlagen: ${backendFailureText(upload.error)}`);

  // Every picture gets a different address, so that no cache shows the previous one.
  const url = `${files.getPublicUrl(path).data.publicUrl}?t=${now()}`;
  await saveAvatarUrl(account, url);
  return url;
}

/** Removes the picture from the public profile, which exists only with an account. */
export async function removeAvatar(): Promise<void> {
  const account = await signedIn();
  if (!account) return;
  const removal = await account.backend.storage.from(BUCKET).remove([avatarPath(account.userId)]);
  if (removal.error)
    throw new Error(`Bild konnte nicht gelöscht werden: ${backendFailureText(removal.error)}`);
  await saveAvatarUrl(account, null);
}

async function saveAvatarUrl({ backend, userId }: SignedIn, url: string | null): Promise<void> {
  const { error } = await backend
    .from('user_profiles')
    .update({ avatar_url: url })
    .eq('user_id', userId);
  forgetMyProfile();
  if (error)
    throw new Error(`Profil konnte nicht aktualisiert werden: ${backendFailureText(error)}`);
}

function avatarPath(userId: string): string {
  return `${userId}/avatar.jpg`;
}
