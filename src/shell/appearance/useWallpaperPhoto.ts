import { useEffect, useState } from 'react';
import { readWallpaperPhoto, subscribeToWallpaperPhoto } from './wallpaperPhoto.ts';

/** The stored photo as a data URL, while `enabled`. */
export function useWallpaperPhoto(enabled: boolean): string | null {
  // Kept in state, because reading the long data URL from the device takes a while.
  const [photo, setPhoto] = useState(() => (enabled ? readWallpaperPhoto() : null));

  useEffect(() => {
    if (!enabled) return;
    const update = () => setPhoto(readWallpaperPhoto());
    update();
    return subscribeToWallpaperPhoto(update);
  }, [enabled]);

  return enabled ? photo : null;
}

export function useStoredWallpaperPhoto(): string | null {
  return useWallpaperPhoto(true);
}
