import { readDataUrl } from '#/data/base/dataUrl.ts';
import { resizePicture } from '#/data/base/resizePicture.ts';
import { readStored, removeStored, writeStored } from '#/data/device/deviceStorage.ts';

/** The photo as a data URL. It stays on this device: friends and backups never get it. */
const WALLPAPER_PHOTO_KEY = 'pultino.startseitenFoto';

/** The window gets this event whenever the photo was changed or removed. */
const WALLPAPER_PHOTO_EVENT = 'pultino:startseiten-foto';

const WALLPAPER_PHOTO_MAX_EDGE = 1600;

const JPEG_QUALITY = 0.8;

export function readWallpaperPhoto(): string | null {
  return readStored(WALLPAPER_PHOTO_KEY);
}

/** Fails for a file that is no picture, and when the storage is full. */
export async function storeWallpaperPhoto(file: Blob): Promise<void> {
  const picture = await resizePicture(file, WALLPAPER_PHOTO_MAX_EDGE, JPEG_QUALITY);
  if (!writeStored(WALLPAPER_PHOTO_KEY, await readDataUrl(picture))) {
    throw new Error('No room for the photo');
  }
  announceChange();
}

export function removeWallpaperPhoto(): void {
  removeStored(WALLPAPER_PHOTO_KEY);
  announceChange();
}

export function subscribeToWallpaperPhoto(notify: () => void): () => void {
  addEventListener(WALLPAPER_PHOTO_EVENT, notify);
  return () => removeEventListener(WALLPAPER_PHOTO_EVENT, notify);
}

function announceChange(): void {
  dispatchEvent(new Event(WALLPAPER_PHOTO_EVENT));
}
