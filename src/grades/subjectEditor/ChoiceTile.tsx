import './subjects.css';
import { Check } from 'lucide-react';
import type { ReactNode } from 'react';

interface ChoiceTileProps {
  active: boolean;
  title: ReactNode;
  sub: ReactNode;
  onClick: () => void;
  disabled?: boolean;
}

export function ChoiceTile({ active, title, sub, onClick, disabled }: ChoiceTileProps) {
  return (
    <button
      type="button"
      className="choice-tile"
      aria-pressed={active}
      disabled={disabled}
      onClick={onClick}
    >
      <span className="grow">
        <b className="title">{title}</b>
        <small className="meta">{sub}</small>
      </span>
      <span className="tick">
        <Check aria-hidden="true" />
      </span>
    </button>
  );
}
