import { useSyncExternalStore } from 'react';
import { useAppStore } from '#/data/store/store.ts';
import { getLookOverride, subscribeToLookOverride } from './lookOverride.ts';
import type { ProfileLook } from './profileLook.ts';
import { useWallpaperPhoto } from './useWallpaperPhoto.ts';
import { WallpaperArt } from './WallpaperArt.tsx';
import { wallpaperEmojis } from './wallpapers.ts';

/** The wallpaper behind every page: the pupil's own, or that of the profile being visited. */
export function HomeWallpaperLayer() {
  const override = useLookOverride();
  const ownWallpaper = useAppStore((state) => state.settings?.homeWallpaper ?? 'none');
  const ownEmojis = useAppStore((state) => state.settings?.homeEmojis ?? '');
  const ownSubjects = useAppStore((state) => state.subjects);

  const kind = override?.homeWallpaper ?? ownWallpaper;
  const isOwnLook = override === null || override.own === true;
  const photo = useWallpaperPhoto(kind === 'photo' && isOwnLook);
  if (kind === 'none') return null;

  return (
    <div className="wallpaper-layer" aria-hidden="true">
      <WallpaperArt
        kind={kind}
        emojis={wallpaperEmojis(override?.homeEmojis ?? ownEmojis)}
        subjects={override?.subjects ?? ownSubjects}
        photo={photo}
      />
    </div>
  );
}

function useLookOverride(): ProfileLook | null {
  return useSyncExternalStore(subscribeToLookOverride, getLookOverride);
}
