import './tiles.css';
import type { ReactNode } from 'react';
import { CheckBadge } from './CheckBadge.tsx';

interface LookTileProps {
  name: string;
  active: boolean;
  onClick: () => void;
  /** A `LookPreview`. */
  children: ReactNode;
}

/** A look or a background to choose, as a miniature with its name. */
export function LookTile({ name, active, onClick, children }: LookTileProps) {
  return (
    <button type="button" className="look-tile" aria-pressed={active} onClick={onClick}>
      <span className="tile-picture">
        {children}
        {active && <CheckBadge />}
      </span>
      <b>{name}</b>
    </button>
  );
}
