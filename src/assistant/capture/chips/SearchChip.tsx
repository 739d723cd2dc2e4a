import './chips.css';
import type { ReactNode } from 'react';
import { classNames } from '#/shell/kit/classNames.ts';
import { keepFocus } from './keepFocus.ts';

interface SearchChipProps {
  label: string;
  color?: string;
  icon?: ReactNode;
  /** For a value that the app assumes, a missing value ("+ Fach") or an option that is off. */
  muted?: boolean;
  /** The chip's picker is open, or the option that the chip switches is on. */
  active?: boolean;
  /** Without `onClick`, the chip is a plain label. */
  onClick?: () => void;
}

/** One field of a typed line: how it was understood, or an invitation to add it. */
export function SearchChip({
  label,
  color,
  icon,
  muted = false,
  active = false,
  onClick,
}: SearchChipProps) {
  const look = {
    className: classNames(
      'chip sm search-chip aria-[pressed=false]:hover:bg-(image:--hover-veil)',
      color && 'tone',
    ),
    style: { '--tone': color },
    'data-color': color,
    'data-muted': muted || undefined,
    'data-active': active || undefined,
    onMouseDown: keepFocus,
    children: (
      <>
        {color ? <i className="dot size-[8px] bg-tone-mark" /> : icon}
        <span className="cut">{label}</span>
      </>
    ),
  };
  return onClick ? (
    <button type="button" aria-pressed={active} onClick={onClick} {...look} />
  ) : (
    <span {...look} />
  );
}
