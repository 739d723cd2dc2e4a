import type { Background } from './backgrounds.ts';
import { type BgIntensity, backgroundForIntensity } from './palette.ts';
import type { ThemePreset } from './themes.ts';
import { WallpaperArt } from './WallpaperArt.tsx';
import { type WallpaperSubject, wallpaperEmojis } from './wallpapers.ts';

interface PreviewedLook extends Background {
  /** The theme, with the pupil's colour style already applied. */
  palette: ThemePreset;
  homeEmojis: string;
}

/** For a `LookTile`: shows only part of the screen, so that pattern and cards are recognisable. */
export const TILE_VIEW = { width: 84, virtualWidth: 250, virtualHeight: 460 };

export interface LookPreviewProps {
  look: PreviewedLook;
  dark: boolean;
  intensity: BgIntensity;
  subjects: WallpaperSubject[];
  photo: string | null;
  /** In px on the page; the height is calculated from it. */
  width: number;
  /** The size in px of the screen that the miniature shows. */
  virtualWidth?: number;
  virtualHeight?: number;
  showCards?: boolean;
  /** Draws the cards in the style and opacity that the app has now. */
  liveCards?: boolean;
}

/** A miniature of the app in a look. */
export function LookPreview({
  look,
  dark,
  intensity,
  subjects,
  photo,
  width,
  virtualWidth = 375,
  virtualHeight = 740,
  showCards = true,
  liveCards = false,
}: LookPreviewProps) {
  const { palette, bgPattern, homeWallpaper, homeEmojis } = look;
  const ground = backgroundForIntensity(palette, dark ? 'dark' : 'light', intensity);
  const scale = width / virtualWidth;

  return (
    <div
      className="look-preview"
      aria-hidden="true"
      style={{
        width,
        height: virtualHeight * scale,
        '--theme-primary-rgb': palette.primaryRgb,
        '--theme-bg-start': ground.bgStart,
        '--theme-bg-end': ground.bgEnd,
      }}
    >
      {homeWallpaper === 'none' && <div className="pattern-layer" data-pattern={bgPattern} />}
      <div
        className="look-canvas"
        style={{ width: virtualWidth, height: virtualHeight, scale: String(scale) }}
      >
        <WallpaperArt
          kind={homeWallpaper}
          emojis={wallpaperEmojis(homeEmojis)}
          subjects={subjects}
          photo={photo}
        />
        {showCards && (
          <HomeMock
            dark={dark}
            primary={palette.primary}
            surface={liveCards ? 'var(--card-bg)' : ground.surface}
          />
        )}
      </div>
    </div>
  );
}

interface HomeMockProps {
  dark: boolean;
  primary: string;
  surface: string;
}

function HomeMock({ dark, primary, surface }: HomeMockProps) {
  return (
    <div className="look-mock" style={{ '--mock-surface': surface }}>
      <b style={{ color: dark ? '#f4f4f5' : '#18181b' }}>Hallo!</b>
      <i />
      <i />
      <i className="look-mock-wide look-mock-hero" style={{ background: primary }} />
      <i className="look-mock-wide" />
      <i className="look-mock-wide" />
    </div>
  );
}
