import './tiles.css';
import { CheckBadge } from './CheckBadge.tsx';
import { backgroundForIntensity } from './palette.ts';
import type { ThemePreset } from './themes.ts';

interface ThemeTileProps {
  /** The theme in its normal colours, even if the pupil has chosen "Pastell" or "Neon". */
  palette: ThemePreset;
  dark: boolean;
  active: boolean;
  title: string;
  /** A multi-coloured wash over the tile. */
  rainbow?: boolean;
  onClick: () => void;
}

/** A colour theme as a miniature of a page. */
export function ThemeTile({ palette, dark, active, title, rainbow, onClick }: ThemeTileProps) {
  const { bgStart, bgEnd, surface } = backgroundForIntensity(palette, dark ? 'dark' : 'light');
  return (
    <button type="button" className="theme-tile" aria-pressed={active} onClick={onClick}>
      <span
        className="tile-picture"
        data-rainbow={rainbow || undefined}
        style={{
          '--start': bgStart,
          '--end': bgEnd,
          '--surface': surface,
          '--theme-primary': palette.primary,
          '--soft': palette.primarySoft,
          '--deep': palette.primaryDeep,
        }}
      >
        <i className="h-[12px] w-[58%] rounded-full bg-(--theme-primary)" />
        <span className="theme-tile-paper">
          <i />
          <i />
        </span>
        {active && <CheckBadge />}
      </span>
      <b>{title}</b>
    </button>
  );
}
