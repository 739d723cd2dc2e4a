import { Suspense } from 'react';
import { lazyPart } from '../kit/lazyPart.tsx';
import type { HomeWallpaper } from './backgrounds.ts';
import { emojiGridBackground, emojiRingsBackground, type WallpaperSubject } from './wallpapers.ts';

/** Lazy-loaded, because it contains all subject icons, which the first page must not wait for. */
const SubjectArt = lazyPart(async () => (await import('./SubjectArt.tsx')).SubjectArt, EmptyArt);

interface WallpaperArtProps {
  kind: HomeWallpaper;
  emojis: string[];
  subjects: WallpaperSubject[];
  /** A data URL. */
  photo: string | null;
}

/** The picture of a wallpaper; it fills the element around it. */
export function WallpaperArt({ kind, emojis, subjects, photo }: WallpaperArtProps) {
  switch (kind) {
    case 'none':
      return null;
    case 'emojiRings':
      return <div className="wallpaper-art" style={{ background: emojiRingsBackground(emojis) }} />;
    case 'emojiGrid':
      return <div className="wallpaper-art" style={{ background: emojiGridBackground(emojis) }} />;
    case 'subjects':
      return (
        <Suspense fallback={<EmptyArt />}>
          <SubjectArt subjects={subjects} />
        </Suspense>
      );
    case 'photo':
      return (
        <>
          {photo && <img className="wallpaper-photo" src={photo} alt="" />}
          {photo && <div className="wallpaper-veil" />}
          <EmptyArt />
        </>
      );
  }
}

function EmptyArt() {
  return <div className="wallpaper-art" />;
}
