import './statTile.css';
import type { ReactNode } from 'react';
import { Card } from './Card.tsx';

interface StatTileProps {
  label: string;
  value: string;
  /** After the value, smaller. */
  unit?: string;
  hint?: ReactNode;
  badge?: ReactNode;
  /** Colours label, value and card. */
  tone?: string;
  onClick?: () => void;
}

/** One figure on a card of its own. */
export function StatTile({ label, value, unit, hint, badge, tone, onClick }: StatTileProps) {
  return (
    <Card className="stat-tile" tone={tone} onClick={onClick}>
      <span className="caps">{label}</span>
      <span className="figure">
        <b className="num">{value}</b>
        {unit && <small>{unit}</small>}
        {badge}
      </span>
      {hint && <span className="small wrap-anywhere">{hint}</span>}
    </Card>
  );
}
