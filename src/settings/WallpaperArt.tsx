import { useId } from 'react';
import type { Subject } from '#/data/records.ts';
import { subjectIconComponent } from '#/grades/subjectIcons.ts';
import type { HomeWallpaper } from './backgrounds.ts';
import {
  emojiGridBackground,
  emojiRingsBackground,
  SUBJECT_CELLS,
  SUBJECT_TILE_SIZE,
} from './wallpapers.ts';

/** What a subject shows of itself behind the pages. */
export type WallpaperSubject = Pick<Subject, 'color' | 'icon'> & { name?: string };

export interface WallpaperArtProps {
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
      return <SubjectArt subjects={subjects} />;
    case 'photo':
      return (
        <>
          {photo && <img className="wallpaper-photo" src={photo} alt="" />}
          {photo && <div className="wallpaper-veil" />}
          <div className="wallpaper-art" />
        </>
      );
  }
}

const PLACEHOLDER_SUBJECTS: WallpaperSubject[] = [{ color: 'rgb(var(--theme-primary-rgb))' }];

function SubjectArt({ subjects }: { subjects: WallpaperSubject[] }) {
  const patternId = useId();
  const shown = subjects.length > 0 ? subjects : PLACEHOLDER_SUBJECTS;

  return (
    <svg className="wallpaper-art" aria-hidden="true">
      <pattern
        id={patternId}
        width={SUBJECT_TILE_SIZE}
        height={SUBJECT_TILE_SIZE}
        patternUnits="userSpaceOnUse"
      >
        {SUBJECT_CELLS.map(({ x, y, tiltDegrees, index }) => {
          const subject = shown[index % shown.length];
          const Icon = subjectIconComponent(subject);
          return (
            <g key={`${x} ${y}`} transform={`rotate(${tiltDegrees} ${x} ${y + 16})`}>
              <Icon x={x - 16} y={y} size={32} color={subject.color} strokeWidth={1.8} />
            </g>
          );
        })}
      </pattern>
      <rect width="100%" height="100%" fill={`url(#${patternId})`} />
    </svg>
  );
}
