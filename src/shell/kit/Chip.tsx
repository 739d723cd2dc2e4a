import type { ButtonHTMLAttributes, ReactNode } from 'react';
import { classNames } from './classNames.ts';

export interface ChipProps extends ButtonHTMLAttributes<HTMLButtonElement> {
  active?: boolean;
  icon?: ReactNode;
  size?: 'sm' | 'md';
  /** Colour of its own, such as a subject's; defaults to the theme's. */
  tone?: string;
  /** Border and text in the tone, for the subject of the running lesson. */
  now?: boolean;
  /** A second line. */
  sub?: ReactNode;
}

/** A pill that chooses something. Put several into `Chips`; `ChipRow` makes them from a list. */
export function Chip({
  active = false,
  icon,
  size = 'md',
  tone,
  now = false,
  sub,
  className,
  children,
  ...rest
}: ChipProps) {
  return (
    <button
      type="button"
      aria-pressed={active}
      {...rest}
      className={classNames(
        'chip',
        size === 'sm' && 'sm',
        tone && 'tone',
        now && !active && 'now',
        sub !== undefined && 'two',
        className,
      )}
      style={{ '--tone': tone }}
    >
      {icon}
      {sub === undefined ? (
        children
      ) : (
        <span>
          {children}
          <small>{sub}</small>
        </span>
      )}
    </button>
  );
}
