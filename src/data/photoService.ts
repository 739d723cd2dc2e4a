import { openBackend } from './backend.ts';
import { nativePlugin } from './platform.ts';
import type { Photo } from './records.ts';

/** Keeps the photos of pupils on iPhones and iPads on the device. */
interface LocalPhotoStorage {
  delete(options: { path: string }): Promise<void>;
}

/** Deletes the picture itself and leaves the record; when it fails, a file is left over. */
export async function deletePhotoFiles(
  { localPath, storagePath }: Photo,
  deletesCloudFile = true,
): Promise<void> {
  const device = nativePlugin<LocalPhotoStorage>('LocalPhotoStorage');
  if (localPath && device) {
    await device.delete({ path: localPath }).catch((error) => {
      console.warn('Lokales Foto konnte nicht gelöscht werden', error);
    });
  }
  if (storagePath && deletesCloudFile) await deleteCloudFile(storagePath);
}

async function deleteCloudFile(path: string): Promise<void> {
  try {
    const backend = await openBackend();
    const removal = await backend?.storage.from('photos').remove([path]);
    if (removal?.error) throw removal.error;
  } catch (error) {
    console.warn('Storage delete error', error);
  }
}
